#include "client/core/currencies/CurrencyRewards.h"

#include "base/Received.h"
#include "client/core/currencies/UserCurrencyModel.h"
#include "client/core/rewards/RewardPopupControllers.h"
#include "client/core/rewards/ShowRewardsFromServer.h"
#include "client/framework/sockets/SocketService.h"

namespace quill {

INJECTABLE(CurrencyRewards)

void CurrencyRewards::postConstruct() {
    rewards_->add("cardPoints", cardPoints_.get(), &CPPopupController::add);
    rewards_->add("shards", shards_.get(), &ShardsPopupController::add);
    rewards_->add("silverAward", silver_.get(), &HCPopupController::show);
    sockets_->addListener(life_, this, &CurrencyRewards::onBalances);
}

void CurrencyRewards::onBalances(const wire::SyncPoints& balances) {
    pointsBalance_->setAmount(std::int32_t(balances.card_points));
    shardsBalance_->setAmount(std::int32_t(balances.shards), balances._id);
    silverBalance_->setAmount(std::int32_t(balances.hard_currency), balances._id);
}

}  // namespace quill

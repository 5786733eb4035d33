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
    sockets_->addListener("syncPoints", life_, this, &CurrencyRewards::onBalances);
}

void CurrencyRewards::onBalances(const platform::Message& message) {
    const Received balances(message);
    const std::string user = balances.text("_id");
    pointsBalance_->setAmount(balances.whole("card_points"));
    shardsBalance_->setAmount(balances.whole("shards"), user);
    silverBalance_->setAmount(balances.whole("hard_currency"), user);
}

}  // namespace quill

#include "client/core/collection/NewCardsViewController.h"

#include "client/controller/CallbackAfterLoads.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/core/rewards/RewardEvent.h"
#include "client/core/rewards/ShowRewardsFromServer.h"
#include "client/core/store/SeenOffers.h"
#include "wire/messages/Rewards.h"

namespace quill {

INJECTABLE(NewCardsViewController)

void NewCardsViewController::postConstruct() {
    RewardPopupController::postConstruct();
    rewards_->add(wire::CardsGift::TYPE, this, &NewCardsViewController::onCards);
}

void NewCardsViewController::onCards(const Received& reward) {
    content_->loadLatestCmsAvailable(life_.guard([this, reward](const std::string& version) {
        cards_->updateCards(wire::read<wire::CardUpdates>(reward), version);
        showCards(reward);
    }));
}

void NewCardsViewController::showCards(const Received& reward) {
    loads_->execute([this, reward] { show(reward); });
}

void NewCardsViewController::doShow(const Received& reward) {
    constexpr const char* KIND = "card";
    const std::string group = wire::read<wire::CardsGift>(reward).groupId;
    if (!group.empty() && seen_->isRewardSeen(KIND, group)) {
        send(RewardEvent::SHOWN, reward);
        return sequence_->continueDisplay();
    }
    if (!group.empty()) seen_->rewardSeen(KIND, group);
    RewardPopupController::doShow(reward);
}

}  // namespace quill

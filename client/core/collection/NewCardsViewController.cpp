#include "client/controller/CallbackAfterLoads.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/core/rewards/RewardDisplayTracking.h"
#include "client/core/rewards/RewardEvent.h"
#include "client/core/rewards/RewardPopupControllers.h"
#include "client/core/rewards/ShowRewardsFromServer.h"
#include "wire/messages/Rewards.h"

namespace quill {

/// Brings the player cards that the server gives them, and shows each group of them once on this
/// device.
class NewCardsViewController : public RewardPopupController {
public:
    NewCardsViewController()
        : RewardPopupController(PostMatchPopup::CARDS_EARNED, Windows::NEW_CARDS) {}
    void postConstruct();
    void showCards(const Received& reward);

protected:
    void doShow(const Received& reward) override;

private:
    void onCards(const Received& reward);

    Inject<CMSSwitcher> content_;
    Inject<RewardDisplayTracking> seen_;
    Inject<UserCardsModel> cards_;
};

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

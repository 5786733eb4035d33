/*
 * Handles two kinds of reward from the server: packs, and the packs of early access. Both first
 * bring the list of owned packs up to date. A pack gift then goes through showPack() to the popup
 * of the base class, or is reported as shown at once when it is only meant to sync; early access
 * gets a plain dialog instead. In tutorial matches the steps of the popup are also reported to
 * analytics.
 */
#include "client/controller/DialogPopupController.h"
#include "client/controller/TapPause.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/packs/UserPacksModel.h"
#include "client/core/rewards/RewardEvent.h"
#include "client/core/rewards/RewardPopupControllers.h"
#include "client/core/rewards/ShowRewardsFromServer.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchModel.h"
#include "wire/messages/Rewards.h"

namespace quill {

/// Brings the player packs that the server gives them, and shows them.
class NewPackViewController : public RewardPopupController {
public:
    NewPackViewController()
        : RewardPopupController(PostMatchPopup::PACK_EARNED, Windows::NEW_PACK) {}
    void postConstruct();
    void showPack(const Received& reward);

protected:
    void doShow(const Received& reward) override;

private:
    void onPack(const Received& reward);
    void onEarlyAccess(const Received& reward);
    void trackLesson(const char* event);

    Inject<AnalyticsController> analytics_;
    Inject<DialogPopupController> dialogs_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchModel> match_;
    Inject<TapPause> pause_;
    Inject<UserPacksLoader> loader_;
    Inject<UserPacksModel> packs_;
};

INJECTABLE(NewPackViewController)

void NewPackViewController::postConstruct() {
    // This method stands in place of the base class's own, so that one has to be called here.
    RewardPopupController::postConstruct();
    rewards_->add(wire::PackGift::TYPE, this, &NewPackViewController::onPack);
    rewards_->add(wire::EarlyAccessGift::TYPE, this, &NewPackViewController::onEarlyAccess);
}

void NewPackViewController::onPack(const Received& reward) {
    const auto gift = wire::read<wire::PackGift>(reward);
    // A gift that brings the whole list replaces the one held here; without it, the list is asked
    // for anew.
    gift.userAllPacks ? packs_->load(*gift.userAllPacks) : loader_->reload();
    gift.syncOnly ? send(RewardEvent::SHOWN, reward) : showPack(reward);
}

void NewPackViewController::onEarlyAccess(const Received& reward) {
    loader_->reload();
    pause_->begin();
    const auto gift = wire::read<wire::EarlyAccessGift>(reward);
    dialogs_->basic(localeText("popup.rewards.steamEarlyAccess", {std::to_string(gift.packCount)}));
    // Sent right after the dialog was opened, without waiting for the player to close it.
    send(RewardEvent::SHOWN, reward);
}

void NewPackViewController::showPack(const Received& reward) {
    trackLesson("NUX_StartPackPopupEvt");
    show(reward);
}

void NewPackViewController::doShow(const Received& reward) {
    trackLesson("NUX_ShowPackPopup");
    RewardPopupController::doShow(reward);
}

void NewPackViewController::trackLesson(const char* event) {
    // Outside a tutorial match nothing is reported, and the current match isn't touched.
    if (!tutorial_->isAnyTutorialMatch()) return;
    analytics_->track(event, {{"scenario", match_->current()->scenario}});
}

}  // namespace quill

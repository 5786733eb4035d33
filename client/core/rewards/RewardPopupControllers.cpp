#include "client/core/rewards/RewardPopupControllers.h"

#include "base/Split.h"
#include "client/controller/CallbackAfterLoads.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/WindowController.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/rewards/RewardDisplayTracking.h"
#include "client/core/rewards/RewardEvent.h"
#include "client/framework/identity/UserEvent.h"
#include "platform/data/Json.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(BadgeRewardViewController)
INJECTABLE(NewCardsViewController)
INJECTABLE(NewPackViewController)
INJECTABLE(CastleEarnedPopupController)
INJECTABLE(FactionUnlockedPopupController)
INJECTABLE(QuestCompletePopupController)
INJECTABLE(CPPopupController)
INJECTABLE(HCPopupController)
INJECTABLE(ShardsPopupController)

void RewardPopupController::postConstruct() {
    // The sequence drops what waits there, too.
    listen(UserEvent::CHANGED, &RewardPopupController::forget);
    listen(UserEvent::CLEAR, &RewardPopupController::forget);
}

void RewardPopupController::showOnce(const Received& reward) {
    const std::string key = reward.text("_key");
    if (key.empty()) return showInTurn(reward);
    // The server hasn't heard yet that it was seen.
    if (seen_.contains(key)) return send(RewardEvent::SHOWN, reward);
    if (!waiting_.insert(key).second) return;
    loads_->executeBehindTitle([this, reward, key] {
        if (!waiting_.contains(key)) return;  // somebody else plays now
        sequence_->show(kind_, [this, reward, key] {
            if (waiting_.erase(key) == 0) return sequence_->continueDisplay();
            seen_.insert(key);
            doShow(reward);
        });
    });
}

void RewardPopupController::showInTurn(const Received& reward) {
    sequence_->show(kind_, [this, reward] { doShow(reward); });
}

void RewardPopupController::open(const char* window, const Received& reward,
                                 const DataMapPtr& data) {
    data->set("reward", reward);
    data->set("reason", localeText("reward.why." + reward.text("why"), {reward.text("whyValue")}));
    windows_->showWindow(window, data);
    send(RewardEvent::SHOWN, reward);
}

void BadgeRewardViewController::doShow(const Received& reward) {
    const auto parts = split(reward.text("displayKey"), '|');
    if (parts.size() > 1 && parts[0] == "free_pack_upgrade") {
        dialogs_->basicWithTitle(localeText("badgeReward.packUpgrades.title"),
                                 localeText("badgeReward.packUpgrades.body", {parts[1]}));
    } else {
        sequence_->continueDisplay();
    }
    send(RewardEvent::SHOWN, reward);
}

void NewCardsViewController::showCards(const Received& reward) {
    loads_->execute([this, reward] { showInTurn(reward); });
}

void NewCardsViewController::doShow(const Received& reward) {
    constexpr const char* KIND = "card";
    const std::string group = reward.text("groupId");
    if (!group.empty() && seen_->isRewardSeen(KIND, group)) {
        send(RewardEvent::SHOWN, reward);
        return sequence_->continueDisplay();
    }
    if (!group.empty()) seen_->rewardSeen(KIND, group);
    open(Windows::NEW_CARDS, reward);
}

void NewPackViewController::showPack(const Received& reward) {
    trackLesson("NUX_StartPackPopupEvt");
    showInTurn(reward);
}

void NewPackViewController::doShow(const Received& reward) {
    trackLesson("NUX_ShowPackPopup");
    open(Windows::NEW_PACK, reward);
}

void NewPackViewController::trackLesson(const char* event) {
    if (!tutorial_->isAnyTutorialMatch()) return;
    analytics_->track(event, {{"scenario", match_->current()->scenario}});
}

void FactionUnlockedPopupController::doShow(const Received& faction) {
    const auto data = std::make_shared<DataMap>();
    data->set("teamName", faction.text("factionName"));
    open(Windows::FACTION_UNLOCKED, faction, data);
}

void CPPopupController::add(const Received& reward) {
    loads_->execute([this, reward] { showInTurn(reward); });
}

}  // namespace quill

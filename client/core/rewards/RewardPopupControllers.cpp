#include "client/core/rewards/RewardPopupControllers.h"

#include "base/Split.h"
#include "client/controller/CallbackAfterLoads.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/WindowController.h"
#include "client/core/rewards/RewardEvent.h"
#include "client/core/rewards/ShowRewardsFromServer.h"
#include "client/framework/identity/UserEvent.h"

namespace quill {

INJECTABLE(BadgeRewardViewController)
INJECTABLE(FactionUnlockedPopupController)
INJECTABLE(QuestCompletePopupController)
INJECTABLE(CPPopupController)
INJECTABLE(HCPopupController)
INJECTABLE(ShardsPopupController)

void RewardPopupController::postConstruct() {
    // The sequence drops what waits there, too.
    listen(UserEvent::CHANGED, &RewardPopupController::forget);
    listen(UserEvent::CLEAR, &RewardPopupController::forget);
    if (type_) rewards_->add(type_, this, &RewardPopupController::show);
}

void RewardPopupController::showOnce(const Received& reward) {
    const std::string key = reward.text("_key");
    if (key.empty()) return show(reward);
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

void RewardPopupController::show(const Received& reward) {
    sequence_->show(kind_, [this, reward] { doShow(reward); });
}

void RewardPopupController::open(const Received& reward, const DataMapPtr& data) {
    data->set("reward", reward);
    data->set("reason", localeText("reward.why." + reward.text("why"), {reward.text("whyValue")}));
    windows_->showWindow(window_, data);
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

void FactionUnlockedPopupController::doShow(const Received& faction) {
    const auto unlocked = wire::read<wire::FactionUnlocked>(faction);
    open(faction, DataMap::with("teamName", unlocked.factionName));
}

void CPPopupController::postConstruct() {
    RewardPopupController::postConstruct();
    rewards_->add(wire::PointsGift::TYPE, this, &CPPopupController::add);
}

void CPPopupController::add(const Received& reward) {
    loads_->execute([this, reward] { show(reward); });
}

}  // namespace quill

/*
 * Answers the pack and early access rewards of the server: it refreshes the owned packs, then
 * shows a popup or dialog. A reward marked as sync only skips the popup and is reported as shown
 * at once.
 */
#include "client/core/packs/PackRewards.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/TapPause.h"
#include "client/core/packs/UserPacksModel.h"
#include "client/core/rewards/RewardEvent.h"
#include "client/core/rewards/RewardPopupControllers.h"
#include "client/core/rewards/ShowRewardsFromServer.h"

namespace quill {

INJECTABLE(PackRewards)

void PackRewards::postConstruct() {
    rewards_->add("pack", this, &PackRewards::onPack);
    rewards_->add("steamEARewards", this, &PackRewards::onEarlyAccess);
}

void PackRewards::onPack(const Received& reward) {
    // The list in the reward saves a request; without it the loader has to fetch the packs.
    if (reward.has("userAllPacks")) {
        packs_->setPacks(reward.at("userAllPacks"));
    } else {
        packs_->reload();
    }
    if (reward.flag("syncOnly")) {
        send(RewardEvent::SHOWN, reward);
    } else {
        newPacks_->showPack(reward);
    }
}

void PackRewards::onEarlyAccess(const Received& reward) {
    packs_->reload();
    pause_->begin();
    dialogs_->basic(localeText("popup.rewards.steamEarlyAccess", {reward.text("packCount")}));
    send(RewardEvent::SHOWN, reward);
}

}  // namespace quill

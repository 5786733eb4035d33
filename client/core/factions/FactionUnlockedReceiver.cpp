#include "client/core/factions/FactionUnlockedReceiver.h"

#include "client/core/collection/UserCardsModel.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/core/decks/UserDecksLoader.h"
#include "client/core/factions/UserFactionsModel.h"
#include "client/core/rewards/RewardPopupControllers.h"
#include "client/framework/sockets/SocketService.h"
#include "wire/messages/Rewards.h"

namespace quill {

INJECTABLE(FactionUnlockedReceiver)

void FactionUnlockedReceiver::postConstruct() {
    sockets_->addListener(wire::FactionUnlocked::ROUTE, life_, this,
                          &FactionUnlockedReceiver::onUnlocked);
}

void FactionUnlockedReceiver::onUnlocked(const platform::Message& message) {
    const Received unlocked(message);
    const std::string faction = unlocked.text("factionName");
    // With each login the server tells of those that weren't seen yet.
    if (factions_->isUnlocked(faction)) return popups_->show(unlocked);
    factions_->unlock(faction);
    // Its cards may be newer than the content that is here.
    content_->loadLatestCmsAvailable([this, unlocked](const std::string& version) {
        if (unlocked.has("cardUpdates")) {
            cards_->updateCards(unlocked.record("cardUpdates"), version);
        }
        decks_->reload();
        after(0.1, [this, unlocked] { popups_->show(unlocked); });
    });
}

}  // namespace quill

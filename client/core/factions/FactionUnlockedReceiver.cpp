#include "client/core/factions/FactionUnlockedReceiver.h"

#include "base/Received.h"
#include "base/ServerLoaded.h"
#include "client/controller/WindowController.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/core/decks/UserDecksLoader.h"
#include "client/core/factions/UserFactionsModel.h"
#include "client/core/results/PopupSequenceController.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/data/Json.h"

namespace quill {

INJECTABLE(FactionUnlockedReceiver)

void FactionUnlockedReceiver::postConstruct() {
    sockets_->addListener("factionUnlocked", life_, this, &FactionUnlockedReceiver::onUnlocked);
}

void FactionUnlockedReceiver::onUnlocked(const platform::Message& message) {
    const std::string faction = toPlainText(platform::member(*message, "factionName"));
    // The server says it again to whoever may have missed it.
    if (factions_->isUnlocked(faction)) return;
    factions_->unlock(faction);
    // Its cards may be newer than the content that is here.
    content_->loadLatestCmsAvailable([this, faction, message](const std::string& version) {
        const Received unlocked(message);
        if (unlocked.has("cardUpdates")) {
            cards_->updateCards(unlocked.record("cardUpdates"), version);
        }
        decks_->reload();
        after(0.1, &FactionUnlockedReceiver::celebrate, faction);
    });
}

void FactionUnlockedReceiver::celebrate(const std::string& faction) {
    sequence_->show(PostMatchPopup::FACTION_UNLOCK, [this, faction] {
        const auto data = std::make_shared<DataMap>();
        data->set("teamName", faction);
        windows_->showWindow(Windows::FACTION_UNLOCKED, data);
    });
}

}  // namespace quill

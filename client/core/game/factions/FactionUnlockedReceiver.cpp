/*
 * Takes the socket's "factionUnlocked" message through to the popup. The faction joins the model
 * at once, while the event with its cards and then the popup wait until the latest content has
 * been loaded.
 */
#include "core/game/factions/FactionUnlockedReceiver.h"

#include "controller/window/WindowController.h"
#include "core/cms/loading/CMSSwitcher.h"
#include "core/game/factions/FactionEvent.h"
#include "core/game/factions/UserFactionsModel.h"
#include "core/game/gameplay/turns/live/PopupSequenceController.h"
#include "framework/remote/socket/SocketService.h"
#include "framework/util/ServerLoaded.h"
#include "platform/data/Json.h"

namespace client {

INJECTABLE(FactionUnlockedReceiver)

void FactionUnlockedReceiver::postConstruct() {
    sockets_->addListener("factionUnlocked", life_, this, &FactionUnlockedReceiver::onUnlocked);
}

void FactionUnlockedReceiver::onUnlocked(const platform::Message& message) {
    const std::string faction = toPlainText(platform::member(*message, "factionName"));
    factions_->unlock(faction);
    // Its cards may be newer than the content that is here.
    content_->loadLatestCmsAvailable([this, faction, message](const std::string& version) {
        FactionCards cards{.version = version};
        // Without an object under this key the event still goes out, with the version alone.
        if (const auto* updates = platform::member(*message, "cardUpdates").if_object()) {
            cards.updates = std::make_shared<json::object>(*updates);
        }
        send(FactionEvent::CARDS_UNLOCKED, cards);
        after(0.1, &FactionUnlockedReceiver::celebrate, faction);
    });
}

void FactionUnlockedReceiver::celebrate(const std::string& faction) {
    // The sequence decides when the window opens, so the lambda holds its own copy of the name.
    sequence_->show(PostMatchPopup::FACTION_UNLOCK, [this, faction] {
        const auto data = std::make_shared<DataMap>();
        data->set("teamName", faction);
        windows_->showWindow("FactionUnlockedPopupView", data);
    });
}

}  // namespace client

#include "client/core/factions/FactionUnlockedReceiver.h"

#include "base/ServerLoaded.h"
#include "client/controller/WindowController.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/core/factions/FactionEvent.h"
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
    factions_->unlock(faction);
    // Its cards may be newer than the content that is here.
    content_->loadLatestCmsAvailable([this, faction, message](const std::string& version) {
        FactionCards cards{.version = version};
        if (const auto* updates = platform::member(*message, "cardUpdates").if_object()) {
            cards.updates = std::make_shared<json::object>(*updates);
        }
        send(FactionEvent::CARDS_UNLOCKED, cards);
        after(0.1, &FactionUnlockedReceiver::celebrate, faction);
    });
}

void FactionUnlockedReceiver::celebrate(const std::string& faction) {
    sequence_->show(PostMatchPopup::FACTION_UNLOCK, [this, faction] {
        const auto data = std::make_shared<DataMap>();
        data->set("teamName", faction);
        windows_->showWindow("FactionUnlockedPopupView", data);
    });
}

}  // namespace quill

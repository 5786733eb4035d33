#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/GrowingPause.h"
#include "client/controller/BusDispatcher.h"
#include "client/core/servers/Outbox.h"
#include "platform/data/Json.h"
#include "wire/messages/Decks.h"

namespace quill {

class DialogPopupController;
class SocketMetaGameRequestManager;
class UserDecksLoader;
class UserDecksModel;

/// The changed decks on their way to the server: one after the other, each as often as it takes.
class DeckEditorSaveRequests : public BusDispatcher {
public:
    void postConstruct();

    void send(wire::SaveDeck deck);
    /// Calls back when the server has all decks as they are here, perhaps at once.
    void completeBeforeScreenLoad(std::function<void()> callback);

private:
    void process();
    void changeAccount();
    Chain<> sendOldest(wire::SaveDeck deck);
    void onSaved(const wire::DeckSaved& answer);
    void onRefused(const std::string& deckId, const std::string& error);
    /// Cards may have been scraped while their deck waited to be saved. `missing` tells how many
    /// copies are left; false when the deck has no more than that.
    bool takeOut(const json::object& missing, json::object& message);

    Inject<DialogPopupController> dialogs_;
    Inject<UserDecksLoader> loader_;
    Inject<SocketMetaGameRequestManager> meta_;
    Inject<UserDecksModel> decks_;
    Outbox outbox_{"unsavedDecks"};  // with the deck that is under way
    std::vector<std::function<void()>> waiting_;
    bool isSaving_ = false;
    GrowingPause pause_{1.5, 64, 1.5};
    platform::Lifetime attempt_;
};

}  // namespace quill

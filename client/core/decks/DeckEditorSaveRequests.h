#pragma once

#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "base/Received.h"
#include "client/controller/BusDispatcher.h"
#include "platform/data/Json.h"

namespace quill {

class DialogPopupController;
class ILocalStorage;
class SocketMetaGameRequestManager;
class User;
class UserDecksLoader;
class UserDecksModel;

/// The changed decks on their way to the server: one after the other, each as often as it takes.
/// What waits is kept on the device with its account, so it also goes out after a restart.
class DeckEditorSaveRequests : public BusDispatcher {
public:
    void postConstruct();

    /// `deck` is the message "saveDeck".
    void send(json::object deck);
    /// Calls back when the server has all decks as they are here, perhaps at once.
    void completeBeforeScreenLoad(std::function<void()> callback);

private:
    void process();
    void changeAccount();
    void keep();
    Chain<> sendOldest(json::object deck);
    void onSaved(const std::string& deckId, std::int32_t saves);
    void onRefused(const std::string& deckId, const std::string& error);
    /// Cards may have been scraped while their deck waited to be saved. `missing` tells how many
    /// copies are left; false when the deck has no more than that.
    bool takeOut(const Received& missing, json::object& deck);

    Inject<DialogPopupController> dialogs_;
    Inject<ILocalStorage> storage_;
    Inject<UserDecksLoader> loader_;
    Inject<SocketMetaGameRequestManager> meta_;
    Inject<User> user_;
    Inject<UserDecksModel> decks_;
    std::string owner_;                 // whose decks these are
    std::deque<json::object> backlog_;  // the one under way, too
    std::vector<std::function<void()>> waiting_;
    bool isSaving_ = false;
    double retryDelay_ = 1;  // seconds
    platform::Lifetime attempt_;
};

}  // namespace quill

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
class SocketMetaGameRequestManager;
class User;
class UserDecksModel;

/// The changed decks on their way to the server: one after the other, each as often as it takes.
class DeckEditorSaveRequests : public BusDispatcher {
public:
    void postConstruct();

    /// `deck` is the message "saveDeck".
    void send(json::object deck);
    /// Calls back when the server has all decks as they are here, perhaps at once.
    void completeBeforeScreenLoad(std::function<void()> callback);

private:
    struct Save {
        std::string user;
        json::object deck;
    };

    void process();
    void onUserChanged();
    Chain<> sendOldest(Save save);
    /// Cards may have been scraped while their deck waited to be saved. `missing` tells how many
    /// copies are left; false when the deck has no more than that.
    bool takeOut(const Received& missing, json::object& deck);

    Inject<DialogPopupController> dialogs_;
    Inject<SocketMetaGameRequestManager> meta_;
    Inject<User> user_;
    Inject<UserDecksModel> decks_;
    std::deque<Save> backlog_;  // the one under way, too
    std::vector<std::function<void()>> waiting_;
    bool isSaving_ = false;
    double retryDelay_ = 1;  // seconds
    platform::Lifetime attempt_;
};

}  // namespace quill

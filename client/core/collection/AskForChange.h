#pragma once

#include <optional>
#include <string>

#include "base/Received.h"
#include "client/controller/BusDispatcher.h"
#include "platform/data/Json.h"

namespace quill {

class DialogPopupController;
class SocketMetaGameRequestManager;
class UserCardsLoader;
class UserDecksLoader;

/// Asks the server to change the player's cards or decks, and says why it doesn't.
class AskForChange : public BusDispatcher {
public:
    struct Question {
        std::string route;
        std::string answerRoute;
        json::object data = {};
    };
    /// None when nothing has changed, as far as anybody knows; the player was told why then.
    Chain<std::optional<Received>> ask(Question question);

private:
    Inject<DialogPopupController> dialogs_;
    Inject<SocketMetaGameRequestManager> meta_;
    Inject<UserCardsLoader> cards_;
    Inject<UserDecksLoader> decks_;
};

}  // namespace quill

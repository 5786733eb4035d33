#pragma once

#include <optional>
#include <string>

#include "base/Received.h"
#include "client/controller/BusDispatcher.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"

namespace quill {

class DialogPopupController;
class UserCardsLoader;
class UserDecksLoader;

/// Asks the server to change the player's cards or decks, and says why it doesn't.
class AskForChange : public BusDispatcher {
public:
    /// None when nothing has changed, as far as anybody knows; the player was told why then.
    template <wire::IsQuestion Question>
    Chain<std::optional<wire::AnswerTo<Question>>> ask(Question question) {
        const auto answer = co_await ask(metaQuestion(std::move(question)));
        if (!answer) co_return std::nullopt;
        co_return wire::read<wire::AnswerTo<Question>>(*answer);
    }

private:
    Chain<std::optional<Received>> ask(MetaQuestion question);

    Inject<DialogPopupController> dialogs_;
    Inject<SocketMetaGameRequestManager> meta_;
    Inject<UserCardsLoader> cards_;
    Inject<UserDecksLoader> decks_;
};

}  // namespace quill

#pragma once

#include <functional>
#include <string>

#include "client/controller/BusDispatcher.h"

namespace quill {

class AskForChange;
class UserDecksModel;

/// Gives a deck another castle.
class UpdateCastle : public BusDispatcher {
public:
    /// Calls back once: whether the deck has that castle now.
    void update(const std::string& deckId, const std::string& castle,
                const std::function<void(bool success)>& callback);

private:
    Chain<> ask(std::string deckId, std::string castle);
    bool has(std::string_view deckId, std::string_view castle) const;

    Inject<AskForChange> server_;
    Inject<UserDecksModel> decks_;
};

}  // namespace quill

#include "client/core/castles/UpdateCastle.h"

#include "client/core/decks/AskForChange.h"
#include "client/core/decks/UserDecksModel.h"
#include "wire/messages/Decks.h"

namespace quill {

INJECTABLE(UpdateCastle)

void UpdateCastle::update(const std::string& deckId, const std::string& castle,
                          const std::function<void(bool)>& callback) {
    if (!decks_->getDeck(deckId)) return callback(false);
    if (has(deckId, castle)) return callback(true);
    run(ask(deckId, castle), [=, this] { callback(has(deckId, castle)); });
}

bool UpdateCastle::has(std::string_view deckId, std::string_view castle) const {
    const auto deck = decks_->getDeck(deckId);
    return deck && deck->castleName == castle;
}

Chain<> UpdateCastle::ask(std::string deckId, std::string castle) {
    const auto answer = co_await server_->ask(wire::UpdateCastle{deckId, castle});
    if (!answer) co_return;
    if (const auto deck = decks_->getDeck(deckId)) deck->castleName = answer->castleName;
    send(CardsEvent::DECKS_UPDATED);
}

}  // namespace quill

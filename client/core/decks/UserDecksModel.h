#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/BusListener.h"
#include "base/JsonLists.h"
#include "base/Received.h"
#include "client/core/decks/UserDeck.h"

namespace quill {

namespace CardsEvent {
inline constexpr Event<> DECKS_UPDATED{"CardsEvent.DECKS_UPDATED"};
}

/// The player's decks, in the server's order.
class UserDecksModel : public BusListener {
public:
    using Deck = std::shared_ptr<UserDeck>;

    void setData(std::vector<Deck> decks);
    /// The same as the server sends them.
    void load(const json::value& decks) { setData(readRecords<UserDeck>(decks)); }
    const std::vector<Deck>& all() const { return decks_; }
    /// Null when there is none.
    Deck getDeck(std::string_view id) const;
    void remove(std::string_view id);
    /// What a ranked match has changed for one of the decks.
    void loadRankedResults(const Received& result);

private:
    std::vector<Deck> decks_;
};

}  // namespace quill

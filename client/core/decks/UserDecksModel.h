#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/BusListener.h"
#include "client/core/collection/CardsEvent.h"
#include "client/core/decks/UserDeck.h"
#include "wire/messages/Rewards.h"

namespace quill {

/// The player's decks, in the server's order.
class UserDecksModel : public BusListener {
public:
    using Deck = std::shared_ptr<UserDeck>;

    void postConstruct();

    void setData(std::vector<Deck> decks);
    /// Unless there is one of the same id.
    void add(const Deck& deck);
    const std::vector<Deck>& all() const { return decks_; }
    /// Null when there is none.
    Deck getDeck(std::string_view id) const;
    void remove(std::string_view id);

    /// What a ranked match has changed of one deck.
    void loadRankedResults(const wire::RankedResults& results);
    /// No deck keeps more copies of the card than that.
    void constrainQuantity(std::string_view card, std::int32_t quantity);

private:
    void forget() { decks_.clear(); }

    std::vector<Deck> decks_;
};

}  // namespace quill

#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "base/Chain.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/cards/PlayerSpell.h"

namespace quill {

/// Shows cards while they are played, drawn and discarded.
class CardFeedback {
public:
    virtual ~CardFeedback() = default;

    /// The card that is shown large flies back to where it came from, if there is one.
    virtual void dismissCard() {}
    /// The player's own card flies to its place on the board.
    virtual void slideToBattlefield(const std::shared_ptr<SpellAction>& action, Done done);
    /// The card beside its target goes away.
    virtual void swipeAway(const std::shared_ptr<SpellAction>& action, Done done);
    /// A card is shown large for a moment, like a trap that springs.
    virtual void reveal(const std::shared_ptr<SpellAction>& action, Done done);
    // A card of the hand will fly there: from what gave it, or without that from the deck.
    virtual void comesFrom(const HandCard& /*card*/, const Action& /*giver*/) {}
    /// From the tile that its piece has left.
    virtual void comesFrom(const HandCard& /*card*/, Tile /*tile*/) {}
    /// A card that the opponent has drawn, face up, on its way to their hand.
    virtual void revealDrawn(const HandCard& card, std::string_view owner);
    /// Loads what a card needs to be shown in the owner's hand.
    virtual void preload(std::string_view card, std::string_view owner, Done done);
    /// Lets the player choose a card to discard, any but this one; none when they take it back.
    virtual void requestDiscard(const HandCard& played, std::function<void(HandCard)> chosen);
};

}  // namespace quill

#pragma once

#include <optional>
#include <unordered_map>

#include "client/views/cards/CardSprite.h"

namespace quill {

/// What the hand remembers of one of its cards.
struct HandState {
    /// How the card gets to its place.
    enum Move {
        GLIDE,
        SNAP,       // it was let go
        FROM_DECK,  // it passes before the player's eyes, in three legs
        FROM_DECK_SEEN,
        FROM_DECK_HOME,
        FROM_BOARD,
        AT_ONCE,
        DISCARDED,  // it fades away
    };
    Move move = GLIDE;
    double seenSince = 0;            // seconds since the start; 0: it isn't being looked at
    std::optional<CardPlace> place;  // where it is going
    bool isHeld = false;             // by the player, so the hand leaves it alone
    bool isArriving = false;         // and can't be touched yet
};

/// What the hand of a match and those who take cards out of it know of them together.
class HandMemory {
public:
    /// The card is new in the hand, or lies in its place.
    HandState& begin(const CardSprite& card) { return states_[&card] = {}; }
    HandState& of(const CardSprite& card) { return states_[&card]; }
    /// The card stays where it is, and isn't on its way any more.
    void stop(CardSprite& card) {
        card.killTweens();
        of(card).place.reset();
    }

private:
    std::unordered_map<const CardSprite*, HandState> states_;
};

}  // namespace quill

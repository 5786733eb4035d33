#pragma once

#include <functional>

#include "platform/events/Event.h"

namespace quill {

/// What entering a match asks of the screen on which it is played.
class MatchScreen {
public:
    /// All of its parts have loaded.
    static constexpr platform::Event<> LOADED{"gameLoadComplete"};

    virtual ~MatchScreen() = default;

    virtual bool gameHudReady() const = 0;
    /// Shows the player's hand, in place of whatever was left of the starting hands.
    virtual void showHand() = 0;
    /// Shows the cards with which the match begins, and lets the player choose if they may.
    virtual void showStartingHand() = 0;
};

/// Hides that one match takes the place of another. Without pictures there is nothing to hide.
class MatchTransition {
public:
    virtual ~MatchTransition() = default;

    /// `isWhite` for a puzzle that is tried again.
    virtual void cover(bool /*isWhite*/, std::function<void()> covered) { covered(); }
    virtual void uncover(std::function<void()> uncovered) { uncovered(); }
};

}  // namespace quill

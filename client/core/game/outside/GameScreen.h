#pragma once

#include <string>

namespace client {

/// What the rules ask of the screen as a whole. A match without one is always in play.
class GameScreen {
public:
    virtual ~GameScreen() = default;

    /// Whether the match is what is on screen.
    virtual bool inGame() const { return true; }
    /// Whether the starting hands are still being shown; the first turn waits for that.
    virtual bool showsStartingHands() const { return false; }
    /// Explains something in a dialog.
    virtual void explain(const std::string& /*text*/) {}
};

}  // namespace client

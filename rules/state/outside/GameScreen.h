#pragma once

#include <string>

#include "platform/events/Event.h"

namespace quill {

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

namespace GameScreenEvent {
/// The match is what is on screen from now on.
inline constexpr platform::Event<> SHOWN{"GameScreenEvent.SHOWN"};
/// Another screen comes.
inline constexpr platform::Event<> LEFT{"GameScreenEvent.LEFT"};
}  // namespace GameScreenEvent

}  // namespace quill

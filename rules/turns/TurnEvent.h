#pragma once

#include "platform/events/Event.h"

namespace quill {

struct TurnSubmit {
    bool fromTimer = false;  // the player's time ran out
};

namespace TurnEvent {
/// A turn begins, or a match was loaded.
inline constexpr platform::Event<> NEW_TURN{"TurnEvent.NEW_TURN"};
// The turn passes to the other player, from its first step to the tidied board.
inline constexpr platform::Event<> SWITCH_BEGIN{"realtimeTurnSwitchBegin"};
inline constexpr platform::Event<> SWITCH_END{"realtimeTurnSwitchEnd"};
/// Ends and submits the current turn.
inline constexpr platform::Event<TurnSubmit> SUBMIT_CONFIRMED{"TurnEvent.SUBMIT_CONFIRMED"};
}  // namespace TurnEvent

}  // namespace quill

#pragma once

#include "platform/events/Event.h"

namespace quill {

namespace TurnEvent {
/// A turn begins, or a match was loaded.
inline constexpr platform::Event<> NEW_TURN{"TurnEvent.NEW_TURN"};
/// It has its number.
inline constexpr platform::Event<> COUNTED{"TurnEvent.COUNTED"};
/// The turn has passed to the other player, up to the tidied board.
inline constexpr platform::Event<> SWITCH_END{"realtimeTurnSwitchEnd"};
/// The player here has ended their turn; it passes when the server agrees.
inline constexpr platform::Event<> SUBMIT_CONFIRMED{"TurnEvent.SUBMIT_CONFIRMED"};
}  // namespace TurnEvent

}  // namespace quill

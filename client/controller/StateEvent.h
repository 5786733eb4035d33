#pragma once

#include <string>

#include "platform/events/Event.h"

namespace quill {

struct StateChange {
    std::string state;  // empty: none given
};

namespace StateEvent {
inline constexpr platform::Event<StateChange> SWITCH_STATE{"StateEvent.SWITCH_STATE"};
/// One step back to the screen before.
inline constexpr platform::Event<> BACK_STATE{"StateEvent.PREVIOUS_STATE"};
inline constexpr platform::Event<StateChange> ADD_BACK_STATE{"StateEvent.ADD_BACK_STATE"};
/// The given screen is complete, and the last one still to be seen.
inline constexpr platform::Event<StateChange> LEAVING{"StateEvent.LEAVING"};
inline constexpr platform::Event<StateChange> DISPLAYED{"StateEvent.DISPLAYED"};
inline constexpr platform::Event<StateChange> CANCELLED{"StateEvent.CANCELLED"};
/// Loads the given state, or the displayed one again.
inline constexpr platform::Event<StateChange> RELOAD{"StateEvent.RELOAD"};
}  // namespace StateEvent

}  // namespace quill

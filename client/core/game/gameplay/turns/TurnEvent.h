#pragma once

#include "platform/events/Event.h"

namespace client::TurnEvent {

/// A turn begins, or a match was loaded.
inline constexpr platform::Event<> NEW_TURN{"TurnEvent.NEW_TURN"};
/// Ends and submits the current turn.
inline constexpr platform::Event<> SUBMIT_CONFIRMED{"TurnEvent.SUBMIT_CONFIRMED"};

}  // namespace client::TurnEvent

#pragma once

#include "platform/events/Event.h"

namespace client::TurnEvent {

/// A turn begins, or a match was loaded.
inline constexpr platform::Event<> NEW_TURN{"TurnEvent.NEW_TURN"};

}  // namespace client::TurnEvent

#pragma once

#include "platform/events/Event.h"

namespace client::StartMatchEvent {

/// The player doesn't want to wait for a match any more.
inline constexpr platform::Event<> CANCEL_WAITING{"StartMatchEvent.CANCEL_WAITING"};

}  // namespace client::StartMatchEvent

#pragma once

#include "platform/events/Event.h"

namespace quill::StartMatchEvent {

/// The player doesn't want to wait for a match any more.
inline constexpr platform::Event<> CANCEL_WAITING{"StartMatchEvent.CANCEL_WAITING"};

}  // namespace quill::StartMatchEvent

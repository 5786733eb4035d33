#pragma once

#include "platform/events/Event.h"

namespace quill::SessionEvent {

/// The player begins to play, or comes back after a long time.
inline constexpr platform::Event<> NEW_SESSION{"SessionEvent.NEW_SESSION"};

}  // namespace quill::SessionEvent

#pragma once

#include "platform/events/Event.h"

namespace quill::ActionQueueEvent {

/// The last queued action is done.
inline constexpr platform::Event<> STATUS_UPDATE{"QueueAction.status_update"};
inline constexpr platform::Event<> CANCELLED{"QueueAction.actionQueueCancelled"};
/// The list of queued actions has changed.
inline constexpr platform::Event<> CHANGED{"actionQueueUpdate"};

}  // namespace quill::ActionQueueEvent

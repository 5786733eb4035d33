/*
 * Declares an event without a payload for news about resources.
 */
#pragma once

#include "platform/events/Event.h"

namespace quill::ResourceEvent {

inline constexpr platform::Event<> UPDATE{"ResourceEvent.UPDATE"};

}  // namespace quill::ResourceEvent

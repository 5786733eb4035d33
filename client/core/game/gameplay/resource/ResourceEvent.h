/*
 * Defines one event constant without payload, shared by all includers through inline.
 */
#pragma once

#include "platform/events/Event.h"

namespace client::ResourceEvent {

inline constexpr platform::Event<> UPDATE{"ResourceEvent.UPDATE"};

}  // namespace client::ResourceEvent

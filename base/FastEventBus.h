#pragma once

#include "platform/events/EventDispatcher.h"

namespace quill {

using platform::Event;
using platform::Nothing;

/// The bus over which the modules of one client talk to each other. Delivery is synchronous, in the
/// order of subscription.
class FastEventBus : public platform::EventDispatcher {};

}  // namespace quill

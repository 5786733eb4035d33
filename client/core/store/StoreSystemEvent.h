#pragma once

#include "platform/events/Event.h"

namespace quill::StoreSystemEvent {

/// All that the shop needs to know of the player and of what it sells is there.
inline constexpr platform::Event<> CMS_READY{"StoreEvent.CMS_READY"};

}  // namespace quill::StoreSystemEvent

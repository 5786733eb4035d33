#pragma once

#include <string>

#include "platform/events/Event.h"

namespace quill::UpdateEvent {

/// The player wants the new client; the data is where it can be downloaded.
inline constexpr platform::Event<std::string> UPDATE{"UpdateEvent.UPDATE"};

}  // namespace quill::UpdateEvent

#pragma once

#include "platform/events/Event.h"

namespace quill {

namespace FactionEvent {
/// The player has other factions now.
inline constexpr platform::Event<> UPDATED{"factionsUpdated"};
}  // namespace FactionEvent

}  // namespace quill

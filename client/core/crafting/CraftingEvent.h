#pragma once

#include "platform/events/Event.h"

namespace quill::CraftingEvent {

/// What can be done with the shown card has changed.
inline constexpr platform::Event<> UPDATE_BUTTONS{"updateCraftButtons"};
/// The shown card isn't owned any more.
inline constexpr platform::Event<> DISENCHANTED_LAST_CARD{"disenchantedLastCard"};
/// Surplus copies were swept up.
inline constexpr platform::Event<> CLEANUP_COMPLETE{"cleanupComplete"};

}  // namespace quill::CraftingEvent

#pragma once

#include <cstdint>
#include <string>

#include "platform/events/Event.h"

namespace quill {

struct CraftedCard {
    std::string name;
    std::string version;  // of the content
    std::int32_t price = 0;
};

namespace CraftingEvent {
/// A card was written.
inline constexpr platform::Event<CraftedCard> CRAFTED{"cardCrafted"};
/// A copy was scraped off.
inline constexpr platform::Event<CraftedCard> DISENCHANTED{"cardDisenchanted"};
/// What can be done with the shown card has changed.
inline constexpr platform::Event<> UPDATE_BUTTONS{"updateCraftButtons"};
/// The shown card isn't owned any more.
inline constexpr platform::Event<> DISENCHANTED_LAST_CARD{"disenchantedLastCard"};
/// Surplus copies were swept up.
inline constexpr platform::Event<> CLEANUP_COMPLETE{"cleanupComplete"};
}  // namespace CraftingEvent

}  // namespace quill

#pragma once

#include <string>

#include "platform/data/JsonFwd.h"
#include "platform/events/Event.h"

namespace quill {

/// The cards that come with a faction. They are in this version of the content, which is loaded.
struct FactionCards {
    platform::Message updates;  // null without any
    std::string version;
};

namespace FactionEvent {
/// The player has other factions now.
inline constexpr platform::Event<> UPDATED{"factionsUpdated"};
/// The player's cards and decks have changed with a new faction.
inline constexpr platform::Event<FactionCards> CARDS_UNLOCKED{"factionCardsUnlocked"};
}  // namespace FactionEvent

}  // namespace quill

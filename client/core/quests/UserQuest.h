#pragma once

#include <cstdint>
#include <memory>

#include "platform/events/Event.h"
#include "wire/messages/Quests.h"

namespace quill {

/// Something that the player has set out to do, as the server counts it.
struct UserQuest : wire::HeldQuest {
    std::int32_t ordinal = 0;  // its place in the server's list

    /// Stands in the quest log for one that can be bought.
    bool isPurchase = false;
};

using QuestPtr = std::shared_ptr<UserQuest>;

namespace QuestEvent {
/// The player has other quests, or has come further with one.
inline constexpr platform::Event<> UPDATED{"QuestEvent.UPDATED"};
/// How far the player has come: worth a word, also in the midst of a match.
inline constexpr platform::Event<wire::QuestUpdate> PROGRESS{"questUpdate"};
}  // namespace QuestEvent

}  // namespace quill

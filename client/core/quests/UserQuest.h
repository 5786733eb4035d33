#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "base/ServerLoaded.h"
#include "platform/events/Event.h"

namespace quill {

/// Something that the player has set out to do, as the server counts it.
class UserQuest : public ServerLoaded {
public:
    std::string name;  // the key of its texts
    std::int32_t quantity = 0;
    std::int32_t quantityComplete = 0;
    std::int32_t cpReward = 0;
    std::int32_t packReward = 0;
    std::int32_t ticketReward = 0;
    std::int32_t priority = 0;  // the highest comes first
    bool displayAsNew = false;
    bool forbidReplace = false;
    bool isElite = false;
    std::int32_t ordinal = 0;  // its place in the server's list

    /// Stands in the quest log for one that can be bought.
    bool isPurchase = false;

protected:
    void fields(Fields& field) override;
};

using QuestPtr = std::shared_ptr<UserQuest>;

namespace QuestEvent {
/// The player has other quests, or has come further with one.
inline constexpr platform::Event<> UPDATED{"QuestEvent.UPDATED"};
/// How far the player has come: worth a word, also in the midst of a match.
inline constexpr platform::Event<UserQuest> PROGRESS{"questUpdate"};
}  // namespace QuestEvent

}  // namespace quill

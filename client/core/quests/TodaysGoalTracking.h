#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/Inject.h"
#include "client/core/quests/UserQuest.h"

namespace platform {
class Clock;
}

namespace quill {

class ILocalStorage;
class User;

/// Remembers on this device what the player has seen of their quests.
class TodaysGoalTracking {
public:
    /// When they last saw the quest log, in milliseconds since 1970; 0 for never.
    double lastSeen() const;
    void setSeen();

    /// Takes the mark of a new quest from those that were seen, and forgets those that are gone.
    void recognise(const std::vector<QuestPtr>& quests);
    void markSeen(UserQuest& quest);

private:
    std::string repo() const;
    std::vector<std::string> seenQuests() const;

    Inject<ILocalStorage> storage_;
    Inject<User> user_;
    Inject<platform::Clock> clock_;
};

}  // namespace quill

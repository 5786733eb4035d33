#pragma once

#include <cstdint>
#include <string>

#include "platform/events/Event.h"

namespace quill {

struct LeaderboardScore {
    std::string id;  // the board's
    std::int32_t score = 0;
};
struct LeaderboardChoice {
    std::string leaderboard_id;
};

/// For the leaderboards of a device's platform, where there are any.
namespace AchievementEvents {
inline constexpr platform::Event<LeaderboardScore> SEND_SCORE{"AchievementEvents.SEND_SCORE"};
inline constexpr platform::Event<LeaderboardChoice> SHOW_LEADERBOARD{
    "AchievementEvents.SHOW_LEADERBOARD"};
}  // namespace AchievementEvents

}  // namespace quill

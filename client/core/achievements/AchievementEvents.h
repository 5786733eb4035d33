#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

#include "platform/events/Event.h"

namespace quill {

struct LeaderboardScore {
    std::string id;  // the board's
    std::int32_t score = 0;
};
struct LeaderboardChoice {};

/// How far the player has come with an achievement.
struct AchievementUpdate {
    std::string achievement_id;
    double completion = 0;  // percent
    std::int32_t steps = 0;
    bool isIncremental = false;  // it is counted in steps
};
struct AchievementAnswer {
    bool success = false;
    std::map<std::string, double, std::less<>> response;  // percent by achievement
};

/// For the achievements and leaderboards of a device's platform, where there are any.
namespace AchievementEvents {
inline constexpr platform::Event<LeaderboardScore> SEND_SCORE{"AchievementEvents.SEND_SCORE"};
inline constexpr platform::Event<LeaderboardChoice> SHOW_LEADERBOARD{
    "AchievementEvents.SHOW_LEADERBOARD"};
inline constexpr platform::Event<> SHOW{"AchievementEvents.SHOW"};
inline constexpr platform::Event<AchievementUpdate> UPDATE_STATUS{
    "AchievementEvents.UPDATE_STATUS"};
/// Asks how far the player has come. The platform answers each time, exactly once.
inline constexpr platform::Event<> GET_ACHIEVES{"AchievementEvents.GET_ACHIEVES"};
inline constexpr platform::Event<AchievementAnswer> GET_ACHIEVES_RESPONSE{
    "AchievementEvents.GET_ACHIEVES_RESPONSE"};
/// The platform wants the player to log in there first.
inline constexpr platform::Event<> SHOW_NEED_LOGIN{"AchievementEvents.SHOW_NEED_LOGIN"};
}  // namespace AchievementEvents

/// Some achievements are counted in steps, all others are reached at once.
struct AchievementStepsCountMap {
    static std::int32_t getStepCount(std::string_view id);
    static AchievementUpdate createUpdateData(std::string_view id, double percent);
};

}  // namespace quill

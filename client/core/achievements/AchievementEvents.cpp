/*
 * Turns a percentage into the update that the platform gets. Achievements in the table are
 * incremental and have a number of steps; an id that isn't there counts as a single step.
 */
#include "client/core/achievements/AchievementEvents.h"

#include <algorithm>
#include <cmath>

namespace quill {

namespace {

// The factions' wins have 1000 steps for 500 wins, because a win with two factions is worth half:
// AchievementProgress adds 0.2 percent, two steps, or 0.1 percent, one step.
constexpr struct {
    std::string_view id;
    std::int32_t steps;
} COUNTED[] = {
    {"unlock_factions", 5},       {"win_10_games", 10},        {"acquire_5_legendary", 5},
    {"acquire_10_legendary", 10}, {"craft_10_card", 10},       {"craft_50_card", 50},
    {"deal_1000_damage", 1000},   {"crusaders_win_500", 1000}, {"pirates_win_500", 1000},
    {"vikings_win_500", 1000},    {"warlocks_win_500", 1000},  {"ninjas_win_500", 1000},
    {"draft_10_complete", 10},    {"draft_100_complete", 100},
};

auto find(std::string_view id) {
    return std::ranges::find_if(COUNTED, [id](const auto& each) { return each.id == id; });
}

}  // namespace

std::int32_t AchievementStepsCountMap::getStepCount(std::string_view id) {
    const auto* found = find(id);
    return found == std::end(COUNTED) ? 1 : found->steps;
}

AchievementUpdate AchievementStepsCountMap::createUpdateData(std::string_view id, double percent) {
    return {.achievement_id = std::string(id),
            .completion = percent,
            .steps = std::int32_t(std::floor(percent * 0.01 * getStepCount(id) + 0.5)),
            .isIncremental = find(id) != std::end(COUNTED)};
}

}  // namespace quill

#pragma once

#include <string_view>

#include "client/core/achievements/AchievementEvents.h"

namespace quill {

/// Some achievements are counted in steps, all others are reached at once.
struct AchievementStepsCountMap {
    static std::int32_t getStepCount(std::string_view id);
    static AchievementUpdate createUpdateData(std::string_view id, double percent);
};

}  // namespace quill

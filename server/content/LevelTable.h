#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "platform/data/JsonFwd.h"

namespace server {

struct Level {
    std::int64_t number = 1;
    std::int64_t experience = 0;  // within the level
    std::int64_t needed = 100;    // for the next one
};

/// How much experience each level takes, and what it brings: the content table "Level". Its last
/// row repeats itself for ever.
class LevelTable {
public:
    explicit LevelTable(const json::object& tables);

    Level at(std::int64_t experience) const;
    /// What whoever reaches the level gets.
    const std::vector<std::string>& rewards(std::int64_t level) const;

private:
    struct Step {
        std::int64_t experience = 0;
        std::vector<std::string> rewards;
    };
    /// The step that leads to the level, which is 2 or higher. Null without any.
    const Step* stepTo(std::int64_t level) const;

    std::vector<Step> steps_;
};

}  // namespace server

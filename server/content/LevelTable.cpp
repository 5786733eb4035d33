#include "server/content/LevelTable.h"

#include <algorithm>

#include "server/content/TableRows.h"

namespace server {

LevelTable::LevelTable(const json::object& tables) {
    for (const quill::Received& row : rowsOf(tables, "Level")) {
        steps_.push_back({std::max(1, row.whole("experience")), row.texts("reward")});
    }
}

const LevelTable::Step* LevelTable::stepTo(std::int64_t level) const {
    if (steps_.empty()) return nullptr;
    return &steps_[std::clamp<std::int64_t>(level - 2, 0, std::ssize(steps_) - 1)];
}

Level LevelTable::at(std::int64_t experience) const {
    Level level{.experience = experience};
    if (steps_.empty()) return level;
    for (const Step& step : steps_) {
        level.needed = step.experience;
        if (level.experience < level.needed) return level;
        level.experience -= level.needed;
        ++level.number;
    }
    level.number += level.experience / level.needed;
    level.experience %= level.needed;
    return level;
}

const std::vector<std::string>& LevelTable::rewards(std::int64_t level) const {
    static const std::vector<std::string> NONE;
    const Step* step = stepTo(level);
    return step ? step->rewards : NONE;
}

}  // namespace server

/*
 * Reads the scenarios from a table and hands out pointers to the stored rows, so callers don't own
 * what they get. offered filters by visibility and environment, and getGroup narrows its result.
 */
#include "client/core/matchmaking/ScenarioRepository.h"

#include <algorithm>

#include "base/PackagedTable.h"
#include "client/framework/config/Config.h"

namespace quill {

BOOST_DESCRIBE_STRUCT(ScenarioMatchData, (), (ordinal, name, group, hidden, env))

INJECTABLE(ScenarioRepository)

void ScenarioRepository::load(const platform::XmlElement& table) {
    std::int32_t ordinal = 0;
    for (ScenarioMatchData& row : readRows<ScenarioMatchData>(table, "Match")) {
        // Counts from 1 in table order, which offered later restores by sorting.
        row.ordinal = ++ordinal;
        // A later row with the same name replaces the earlier one.
        scenarios_[row.name] = std::move(row);
    }
}

const ScenarioMatchData* ScenarioRepository::get(std::string_view name) const {
    const auto found = scenarios_.find(name);
    return found == scenarios_.end() ? nullptr : &found->second;
}

std::vector<const ScenarioMatchData*> ScenarioRepository::offered() const {
    std::vector<const ScenarioMatchData*> list;
    for (const auto& [name, scenario] : scenarios_) {
        // A scenario without an environment is offered everywhere.
        const bool isHere = scenario.env.empty() || scenario.env == config_->env;
        if (!scenario.hidden && isHere) list.push_back(&scenario);
    }
    std::ranges::sort(list, {}, &ScenarioMatchData::ordinal);
    return list;
}

// Hidden scenarios are already gone here, and removing other groups keeps the table's order.
std::vector<const ScenarioMatchData*> ScenarioRepository::getGroup(std::string_view group) const {
    auto list = offered();
    std::erase_if(list,
                  [&](const ScenarioMatchData* scenario) { return scenario->group != group; });
    return list;
}

}  // namespace quill

/*
 * Keeps the scenario rows of a packaged table by name and looks them up.
 */
#include "core/game/scenario/ScenarioRepository.h"

#include "framework/injector/ClassInfo.h"
#include "framework/util/PackagedTable.h"

namespace client {

INJECTABLE(ScenarioRepository)

void ScenarioRepository::load(const platform::XmlElement& table) {
    // Counts rows from 1. With the names A, B, A the later A replaces the first and has ordinal 3,
    // while B keeps 2.
    std::int32_t ordinal = 0;
    forEachRow(table, "Match", [&](const PackagedRow& row) {
        const std::string player = row.text("player");
        scenarios_[row.text("name")] = {
            .ordinal = ++ordinal,
            .name = row.text("name"),
            .player = player.empty() ? "__custom" : player,
            .group = row.text("group"),
            .hidden = row.flag("hidden"),
            .remote = row.flag("remote"),
            .env = row.text("env"),
            .requiredGroup = row.text("requiredGroup"),
            .freeCampaign = row.flag("freeCampaign"),
        };
    });
}

// The result points into the repository's own entries and is null for an unknown name, so callers
// must check it.
const ScenarioMatchData* ScenarioRepository::get(std::string_view name) const {
    const auto found = scenarios_.find(name);
    return found == scenarios_.end() ? nullptr : &found->second;
}

}  // namespace client

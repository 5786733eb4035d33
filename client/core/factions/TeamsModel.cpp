/*
 * Takes a version's factions from byOrdinal and drops the inactive ones, which keeps the order.
 */
#include "client/core/factions/TeamsModel.h"

namespace quill {

INJECTABLE(TeamsModel)

std::vector<const Team*> TeamsModel::all(std::string_view version) {
    auto teams = byOrdinal(version);
    std::erase_if(teams, [](const Team* team) { return !team->active; });
    return teams;
}

}  // namespace quill

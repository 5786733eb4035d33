#include "client/core/factions/TeamsModel.h"

namespace quill {

INJECTABLE(TeamsModel)

std::vector<const Team*> TeamsModel::all(std::string_view version) {
    std::vector<const Team*> active;
    for (const Team* team : byOrdinal(version)) {
        if (team->active) active.push_back(team);
    }
    return active;
}

}  // namespace quill

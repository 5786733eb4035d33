#include "client/core/factions/TeamsModel.h"

namespace quill {

INJECTABLE(TeamsModel)

void Team::fields(Fields& field) {
    field("name", name);
    field("active", active);
    field("ordinal", ordinal);
}

std::vector<const Team*> TeamsModel::all(std::string_view version) {
    std::vector<const Team*> active;
    for (const Team* team : byOrdinal(version)) {
        if (team->active) active.push_back(team);
    }
    return active;
}

}  // namespace quill

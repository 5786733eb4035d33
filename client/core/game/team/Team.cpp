/*
 * Lists a team's three fields by name for a field visitor.
 */
#include "core/game/team/Team.h"

namespace client {

void Team::fields(Fields& field) {
    field("name", name);
    field("active", active);
    field("ordinal", ordinal);
}

}  // namespace client

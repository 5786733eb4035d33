/*
 * Ties each member of a faction to its field name in the loaded data.
 */
#include "client/core/factions/Team.h"

namespace quill {

void Team::fields(Fields& field) {
    field("name", name);
    field("active", active);
    field("ordinal", ordinal);
}

}  // namespace quill

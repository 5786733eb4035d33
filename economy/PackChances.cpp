/*
 * Binds each chance to a key spelt like its member; a chance added to the class needs its line
 * here.
 */
#include "economy/PackChances.h"

namespace quill {

void PackChances::fields(Fields& field) {
    field("legendary_per_card", legendary_per_card);
    field("fabled_per_card", fabled_per_card);
    field("rare_per_card", rare_per_card);
    field("shiny_common", shiny_common);
    field("shiny_rare", shiny_rare);
    field("shiny_fabled", shiny_fabled);
    field("shiny_legendary", shiny_legendary);
}

}  // namespace quill

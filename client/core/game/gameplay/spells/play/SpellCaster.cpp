#include "core/game/gameplay/spells/play/SpellCaster.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(SpellCaster)

Chain<ActionEnd> SpellCaster::execute(std::shared_ptr<SpellAction>) {
    throw std::logic_error("not built yet: SpellCaster::execute");
}

}  // namespace client

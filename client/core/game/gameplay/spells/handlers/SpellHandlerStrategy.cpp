#include "core/game/gameplay/spells/handlers/SpellHandlerStrategy.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(SpellHandlerStrategy)

ISpellHandler& SpellHandlerStrategy::get(std::string_view) {
    throw std::logic_error("not built yet: SpellHandlerStrategy::get");
}

}  // namespace client

/*
 * Registers HealthRegen with the injector; execute is no coroutine, so its std::logic_error
 * reaches the caller at the call itself.
 */
#include "core/game/gameplay/combat/HealthRegen.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(HealthRegen)

Chain<ActionEnd> HealthRegen::execute(Action) {
    throw std::logic_error("not built yet: HealthRegen::execute");
}

}  // namespace client

/*
 * Throws std::logic_error straight from the call, before a chain exists, and leaves the damage
 * group unread.
 */
#include "core/game/gameplay/effects/castOnEvent/CastOnDamageDealt.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(CastOnDamageDealt)

Chain<> CastOnDamageDealt::execute(Action, DamageGroupPtr) {
    throw std::logic_error("not built yet: CastOnDamageDealt::execute");
}

}  // namespace client

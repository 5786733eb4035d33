/*
 * Both methods throw std::logic_error with their own name, and the damage group stays as it was.
 * execute is no coroutine, so it throws when called, not when awaited.
 */
#include "core/game/gameplay/effects/castBeforeDeath/CastBeforeDeath.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(CastBeforeDeath)

Chain<> CastBeforeDeath::execute(Action, DamageGroupPtr) {
    throw std::logic_error("not built yet: CastBeforeDeath::execute");
}

void CastBeforeDeath::filterNoLongerExisting(DamageGroup&) const {
    throw std::logic_error("not built yet: CastBeforeDeath::filterNoLongerExisting");
}

}  // namespace client

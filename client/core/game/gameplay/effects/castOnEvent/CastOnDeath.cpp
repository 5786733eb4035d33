/*
 * Each method throws std::logic_error that names it, without reading the action, the dead or the
 * options. None is a coroutine, so the exception comes from the call itself.
 */
#include "core/game/gameplay/effects/castOnEvent/CastOnDeath.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(CastOnDeath)

Chain<> CastOnDeath::execute(Action, DamageGroupPtr, Options) {
    throw std::logic_error("not built yet: CastOnDeath::execute");
}

Chain<> CastOnDeath::onTargetsDead(Pieces, Action, Options) {
    throw std::logic_error("not built yet: CastOnDeath::onTargetsDead");
}

Chain<> CastOnDeath::externalActivateLastWillProcs() {
    throw std::logic_error("not built yet: CastOnDeath::externalActivateLastWillProcs");
}

}  // namespace client

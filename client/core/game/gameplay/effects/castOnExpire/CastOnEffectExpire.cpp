/*
 * Each method throws std::logic_error with its own name, so neither a cast group nor an ActionEnd
 * is returned. The methods that return a chain are plain functions too: they throw like the
 * others, at the call, and a caller never gets a chain to await.
 */
#include "core/game/gameplay/effects/castOnExpire/CastOnEffectExpire.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(CastOnEffectExpire)

Chain<ActionEnd> CastOnEffectExpire::execute(Action) {
    throw std::logic_error("not built yet: CastOnEffectExpire::execute");
}

CastGroup CastOnEffectExpire::getPostDecrementCast() {
    throw std::logic_error("not built yet: CastOnEffectExpire::getPostDecrementCast");
}

CastGroup CastOnEffectExpire::getAwakenCast() {
    throw std::logic_error("not built yet: CastOnEffectExpire::getAwakenCast");
}

CastGroup CastOnEffectExpire::getCastOnAwaken(const CastGroup&, const Action&) {
    throw std::logic_error("not built yet: CastOnEffectExpire::getCastOnAwaken");
}

Chain<> CastOnEffectExpire::castSpellsGroup(CastGroup) {
    throw std::logic_error("not built yet: CastOnEffectExpire::castSpellsGroup");
}

}  // namespace client

/*
 * Both methods throw std::logic_error at the call, not at the await, and the shared action is
 * released unchanged.
 */
#include "core/game/gameplay/effects/castOnEvent/CastOnSpellCard.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(CastOnSpellCard)

Chain<> CastOnSpellCard::beforeCast(std::shared_ptr<SpellAction>) {
    throw std::logic_error("not built yet: CastOnSpellCard::beforeCast");
}

Chain<> CastOnSpellCard::checkSpell(std::shared_ptr<SpellAction>) {
    throw std::logic_error("not built yet: CastOnSpellCard::checkSpell");
}

}  // namespace client

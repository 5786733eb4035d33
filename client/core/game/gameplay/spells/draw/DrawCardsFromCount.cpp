/*
 * fromAction throws std::logic_error straight from the call, before a chain exists, and spends no
 * points itself.
 */
#include "core/game/gameplay/spells/draw/DrawCardsFromCount.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(DrawCardsFromCount)

Chain<> DrawCardsFromCount::fromAction(std::string, Action, PlayerSpell::Mods) {
    throw std::logic_error("not built yet: DrawCardsFromCount::fromAction");
}

}  // namespace client

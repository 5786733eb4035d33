/*
 * Both calls throw std::logic_error at once and not when a chain is awaited, since neither body is
 * a coroutine. The callback given to showMultiDisplay() is not called.
 */
#include "core/game/gameplay/combat/CombatObjectDeathDisplay.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(CombatObjectDeathDisplay)

Chain<> CombatObjectDeathDisplay::showMultiDisplay(Pieces, Action, DamageDisplayOptions,
                                                   std::function<void()>) {
    throw std::logic_error("not built yet: CombatObjectDeathDisplay::showMultiDisplay");
}

Chain<> CombatObjectDeathDisplay::onSurrender(Piece, Action) {
    throw std::logic_error("not built yet: CombatObjectDeathDisplay::onSurrender");
}

}  // namespace client

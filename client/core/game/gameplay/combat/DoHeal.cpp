/*
 * Throws std::logic_error from the call itself, with neither piece changed.
 */
#include "core/game/gameplay/combat/DoHeal.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(DoHeal)

Chain<> DoHeal::execute(Action, Piece, Piece) {
    throw std::logic_error("not built yet: DoHeal::execute");
}

}  // namespace client

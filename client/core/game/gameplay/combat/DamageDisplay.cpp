/*
 * Throws std::logic_error from the call to execute(), so the caller gets no chain to await.
 */
#include "core/game/gameplay/combat/DamageDisplay.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(DamageDisplay)

Chain<> DamageDisplay::execute(Action, DamageGroupPtr, DamageDisplayOptions, bool) {
    throw std::logic_error("not built yet: DamageDisplay::execute");
}

}  // namespace client

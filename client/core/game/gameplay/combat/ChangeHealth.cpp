/*
 * Both methods throw std::logic_error with their own name before they touch the piece, so its
 * health stays as it was.
 */
#include "core/game/gameplay/combat/ChangeHealth.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(ChangeHealth)

void ChangeHealth::execute(const Piece&, double, bool) {
    throw std::logic_error("not built yet: ChangeHealth::execute");
}

void ChangeHealth::handleUpdates(const Piece&, bool) {
    throw std::logic_error("not built yet: ChangeHealth::handleUpdates");
}

}  // namespace client

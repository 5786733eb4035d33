#include "core/game/gameplay/combat/CanHealStrategy.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(CanHealStrategy)

bool CanHealStrategy::canSupportCast(const Piece&) const {
    throw std::logic_error("not built yet: CanHealStrategy::canSupportCast");
}

}  // namespace client

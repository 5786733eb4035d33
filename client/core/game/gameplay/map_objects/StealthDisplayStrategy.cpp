#include "core/game/gameplay/map_objects/StealthDisplayStrategy.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(StealthDisplayStrategy)

bool StealthDisplayStrategy::isHiddenUnit(const Piece&) const {
    throw std::logic_error("not built yet: StealthDisplayStrategy::isHiddenUnit");
}

bool StealthDisplayStrategy::isStealthInstance(const Piece&) const {
    throw std::logic_error("not built yet: StealthDisplayStrategy::isStealthInstance");
}

}  // namespace client

#include "core/game/gameplay/spells/targetting/PendingSpaceOccupied.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(PendingSpaceOccupied)

void PendingSpaceOccupied::postConstruct() {}

void PendingSpaceOccupied::add(Tile) {
    throw std::logic_error("not built yet: PendingSpaceOccupied::add");
}

void PendingSpaceOccupied::release(Tile) {
    throw std::logic_error("not built yet: PendingSpaceOccupied::release");
}

bool PendingSpaceOccupied::has(Tile) const {
    throw std::logic_error("not built yet: PendingSpaceOccupied::has");
}

}  // namespace client

#include "core/game/gameplay/actions/movement/ValidPositionStrategy.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(ValidPositionStrategy)

bool ValidPositionStrategy::inBounds(std::int32_t, std::int32_t) const {
    throw std::logic_error("not built yet: ValidPositionStrategy::inBounds");
}

bool ValidPositionStrategy::isEnemySpawn(std::int32_t, std::int32_t, std::string_view) const {
    throw std::logic_error("not built yet: ValidPositionStrategy::isEnemySpawn");
}

bool ValidPositionStrategy::isValid(std::int32_t, std::int32_t, std::string_view) const {
    throw std::logic_error("not built yet: ValidPositionStrategy::isValid");
}

bool ValidPositionStrategy::isAppearsValidIgnoringStealth(std::int32_t, std::int32_t,
                                                          std::string_view) const {
    throw std::logic_error("not built yet: ValidPositionStrategy::isAppearsValidIgnoringStealth");
}

}  // namespace client

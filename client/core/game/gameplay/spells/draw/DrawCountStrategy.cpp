/*
 * Both queries, the one in cards and the one in points, throw std::logic_error for any player, so
 * no caller receives a number from them.
 */
#include "core/game/gameplay/spells/draw/DrawCountStrategy.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(DrawCountStrategy)

std::int32_t DrawCountStrategy::get(std::string_view) const {
    throw std::logic_error("not built yet: DrawCountStrategy::get");
}

std::int32_t DrawCountStrategy::getDrawValue(std::string_view) const {
    throw std::logic_error("not built yet: DrawCountStrategy::getDrawValue");
}

}  // namespace client

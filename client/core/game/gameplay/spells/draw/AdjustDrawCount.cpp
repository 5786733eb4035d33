/*
 * Throws std::logic_error for any player and any amount, zero included, and changes no points.
 */
#include "core/game/gameplay/spells/draw/AdjustDrawCount.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(AdjustDrawCount)

void AdjustDrawCount::execute(std::string_view, std::int32_t) {
    throw std::logic_error("not built yet: AdjustDrawCount::execute");
}

}  // namespace client

#include "core/game/gameplay/spells/targetting/SpellAreaTargetStrategy.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(SpellAreaTargetStrategy)

platform::Point SpellAreaTargetStrategy::get(const SpellAction&, const SpellTargetInfo*) const {
    throw std::logic_error("not built yet: SpellAreaTargetStrategy::get");
}

}  // namespace client

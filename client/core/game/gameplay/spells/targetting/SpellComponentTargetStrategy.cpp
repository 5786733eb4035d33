#include "core/game/gameplay/spells/targetting/SpellComponentTargetStrategy.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(SpellComponentTargetStrategy)

SpellComponentTargetData SpellComponentTargetStrategy::getTargetData(const SpellComponent&,
                                                                     platform::Point) const {
    throw std::logic_error("not built yet: SpellComponentTargetStrategy::getTargetData");
}

SpellComponentTargetData SpellComponentTargetStrategy::getFromAction(const SpellComponent&,
                                                                     const SpellAction*,
                                                                     std::string_view) const {
    throw std::logic_error("not built yet: SpellComponentTargetStrategy::getFromAction");
}

// The result is a reference, unlike the copies of the two methods above, so an implementation
// needs storage that outlives the call.
const SpellComponentTargetData& SpellComponentTargetStrategy::flags(const SpellComponent&) const {
    throw std::logic_error("not built yet: SpellComponentTargetStrategy::flags");
}

}  // namespace client

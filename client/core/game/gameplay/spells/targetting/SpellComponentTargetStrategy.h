#pragma once

#include <optional>
#include <string_view>

#include "core/game/gameplay/spells/targetting/SpellComponentTargetData.h"
#include "platform/data/Geometry.h"

namespace client {

class SpellAction;
class SpellComponent;

/// Which pieces and tiles a component of a card covers.
class SpellComponentTargetStrategy {
public:
    SpellComponentTargetData getTargetData(const SpellComponent& component,
                                           platform::Point point) const;
    SpellComponentTargetData getFromAction(const SpellComponent& component,
                                           const SpellAction* action,
                                           std::string_view primaryTarget) const;
    /// All but the tiles, which depend on a point.
    const SpellComponentTargetData& flags(const SpellComponent& component) const;
};

}  // namespace client

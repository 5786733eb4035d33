#pragma once

#include "core/game/gameplay/spells/targetting/SpellTargetInfo.h"
#include "platform/data/Geometry.h"

namespace client {

class SpellAction;

/// The point of the board at which a card is aimed.
class SpellAreaTargetStrategy {
public:
    platform::Point get(const SpellAction& action, const SpellTargetInfo* info = nullptr) const;
};

}  // namespace client

#pragma once

#include "base/Inject.h"
#include "platform/data/Geometry.h"

namespace quill {

class MapDimensionsStrategy;
class MatchModel;
class SpellAction;
class SpellTargetStrategy;

/// The point of the board at which a card is aimed.
class SpellAreaTargetStrategy {
public:
    platform::Point get(const SpellAction& action) const;

private:
    Inject<MapDimensionsStrategy> dimensions_;
    Inject<MatchModel> match_;
    Inject<SpellTargetStrategy> targets_;
};

}  // namespace quill

#pragma once

#include <cstdint>

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class BuildingFacingStrategy;
class FlipInstanceStrategy;

/// Where a piece looks on this player's screen: 1 to the right, -1 to the left.
class ObjectFacingStrategy {
public:
    std::int32_t get(const Piece& piece) const;

private:
    Inject<BuildingFacingStrategy> buildings_;
    Inject<FlipInstanceStrategy> flip_;
};

}  // namespace quill

#pragma once

#include <cstdint>

#include "base/Inject.h"
#include "rules/pieces/Piece.h"

namespace quill {

class FlipPlayerPositionStrategy;
class MatchModel;

/// Where a building looks on this player's screen: away from its owner's end of the board.
class BuildingFacingStrategy {
public:
    std::int32_t get(const Piece& building) const;

private:
    Inject<FlipPlayerPositionStrategy> flip_;
    Inject<MatchModel> match_;
};

}  // namespace quill

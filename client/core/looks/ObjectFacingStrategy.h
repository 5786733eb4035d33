#pragma once

#include <cstdint>

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class BuildingFacingStrategy;
class FlipPlayerPositionStrategy;
class GraphicSourceStrategy;
class MatchModel;
class ObjectSpriteRepository;

/// Whether the picture of a piece is mirrored: the board may be, and the picture may look the other
/// way by itself.
class FlipInstanceStrategy {
public:
    bool doFlip(const Piece& piece) const;

private:
    Inject<FlipPlayerPositionStrategy> board_;
    Inject<GraphicSourceStrategy> graphics_;
    Inject<MatchModel> match_;
    Inject<ObjectSpriteRepository> sprites_;
};

/// Where a piece looks on this player's screen: 1 to the right, -1 to the left.
class ObjectFacingStrategy {
public:
    std::int32_t get(const Piece& piece) const;

private:
    Inject<BuildingFacingStrategy> buildings_;
    Inject<FlipInstanceStrategy> flip_;
};

}  // namespace quill

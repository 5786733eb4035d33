#pragma once

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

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

}  // namespace quill

#pragma once

#include "core/game/gameplay/map_objects/Piece.h"
#include "framework/injector/Inject.h"

namespace client {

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

}  // namespace client

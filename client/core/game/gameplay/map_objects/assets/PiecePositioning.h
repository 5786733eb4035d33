#pragma once

#include "core/game/gameplay/map_objects/Piece.h"
#include "framework/injector/Inject.h"

namespace client {

class GraphicSourceStrategy;
class MatchModel;
class ObjectPositioningRepository;
class SpriteAssetStrategy;
struct ObjectPositioningData;

/// How a piece of the match lies on its tile. Skins of castles may have rows of their own.
class PiecePositioning {
public:
    const ObjectPositioningData& get(const Piece& piece) const;

private:
    Inject<GraphicSourceStrategy> graphics_;
    Inject<MatchModel> match_;
    Inject<ObjectPositioningRepository> rows_;
    Inject<SpriteAssetStrategy> assets_;
};

}  // namespace client

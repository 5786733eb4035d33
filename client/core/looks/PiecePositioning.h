#pragma once

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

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

}  // namespace quill

#pragma once

#include <string>

#include "base/Inject.h"
#include "platform/data/Geometry.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class BaseObjectScaleStrategy;
class GetTileDisplayPoint;
class ObjectView;
class PiecePositioning;
class SpriteAssetStrategy;

/// Draws the figure of a piece, as it stands on its tile.
class PieceFigure {
public:
    void add(const Piece& piece, const std::string& refId) const;
    /// The point on which it stands.
    platform::Point pointOf(const Piece& piece) const;

private:
    Inject<BaseObjectScaleStrategy> scales_;
    Inject<GetTileDisplayPoint> tiles_;
    Inject<ObjectView> objects_;
    Inject<PiecePositioning> positions_;
    Inject<SpriteAssetStrategy> assets_;
};

}  // namespace quill

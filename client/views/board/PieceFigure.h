#pragma once

#include <string>

#include "base/Inject.h"
#include "platform/data/Geometry.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class BaseObjectScaleStrategy;
class GetTileDisplayPoint;
class GraphicSourceStrategy;
class MatchContent;
class ObjectAnimationRepository;
class ObjectView;
class ObjectPositioningRepository;
class SpriteAssetStrategy;
struct ObjectAnimation;
struct ObjectAnimationData;

/// Draws the figure of a piece, as it stands on its tile.
class PieceFigure {
public:
    void add(const Piece& piece, const std::string& refId) const;
    /// The point on which it stands.
    platform::Point pointOf(const Piece& piece) const;
    /// When it isn't selected.
    double scaleOf(const Piece& piece) const;
    /// What the figure shows when the piece does that, such as "walk".
    ObjectAnimation animationOf(const Piece& piece, const std::string& action) const;
    /// When its blows land and what they look like. What stands with the unit itself goes first.
    ObjectAnimationData timesOf(const Piece& piece) const;

private:
    Inject<BaseObjectScaleStrategy> scales_;
    Inject<GetTileDisplayPoint> tiles_;
    Inject<GraphicSourceStrategy> graphics_;
    Inject<MatchContent> content_;
    Inject<ObjectAnimationRepository> animations_;
    Inject<ObjectView> objects_;
    Inject<ObjectPositioningRepository> positions_;
    Inject<SpriteAssetStrategy> assets_;
};

}  // namespace quill

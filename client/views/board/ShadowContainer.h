#pragma once

#include <string>

#include "base/Inject.h"
#include "platform/data/Geometry.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class BaseObjectScaleStrategy;
class MapSpritesRepository;
class MapsModel;
class ObjectView;
class PiecePositioning;

/// The shadow at the feet of a piece, in the colour of the map.
class ShadowContainer {
public:
    explicit ShadowContainer(const Piece& piece);

    void show(const Piece& piece, platform::Point point);
    /// `size` is that of the figure, `height` how far above the ground it is, in design points.
    void follow(platform::Point point, double size, double height);
    void setAlpha(double alpha);
    void hide();

private:
    std::string frame() const;

    Inject<BaseObjectScaleStrategy> scales_;
    Inject<MapSpritesRepository> mapSprites_;
    Inject<MapsModel> maps_;
    Inject<ObjectView> objects_;
    Inject<PiecePositioning> positions_;
    const std::string refId_;
    double size_ = 0;
};

}  // namespace quill

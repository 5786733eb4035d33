#pragma once

#include <string>
#include <vector>

#include "base/Inject.h"
#include "platform/data/Geometry.h"
#include "rules/state/pieces/Piece.h"

namespace platform {
class Tweener;
}

namespace quill {

class BaseObjectScaleStrategy;
class CurrentPlayer;
class EffectSpriteRepository;
class GameObject;
class GetTileDisplayPoint;
class MapSpritesRepository;
class MapsModel;
class ObjectFacingStrategy;
class ObjectView;
class ObjectPositioningRepository;
struct EffectSpriteData;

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
    Inject<ObjectPositioningRepository> positions_;
    const std::string refId_;
    double size_ = 0;
};

/// Marks a piece as a target: a ring round its feet and a nib over its head.
class ReticuleContainer {
public:
    explicit ReticuleContainer(const Piece& piece);

    void show(const Piece& piece);
    void hide();

private:
    Inject<CurrentPlayer> player_;
    Inject<GetTileDisplayPoint> tiles_;
    Inject<ObjectFacingStrategy> facing_;
    Inject<ObjectView> objects_;
    Inject<ObjectPositioningRepository> positions_;
    Inject<platform::Tweener> tweener_;
    const std::string ringId_;
    const std::string nibId_;
};

/// What the effects of a piece draw before and behind its figure.
class EffectDisplayContainer {
public:
    explicit EffectDisplayContainer(const Piece& piece);

    const std::vector<std::string>& effects() const { return effects_; }
    /// Takes away what belongs to none of them any more.
    void setEffects(std::vector<std::string> names);
    void show(const GameObject& figure);
    void follow(const GameObject& figure);
    void hide();

private:
    std::string idOf(const std::string& effect) const;
    void show(const std::string& id, const EffectSpriteData& row, const GameObject& figure);

    Inject<EffectSpriteRepository> rows_;
    Inject<ObjectView> objects_;
    const std::string refId_;
    std::vector<std::string> effects_;
};

}  // namespace quill

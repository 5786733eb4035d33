#pragma once

#include <memory>

#include "base/BusListener.h"
#include "platform/data/Geometry.h"
#include "rules/state/map/Tile.h"

namespace platform {
class Container;
class DisplayObject;
class NativeStage;
}  // namespace platform

namespace quill {

class GetTileDisplayPoint;
class ObjectView;
class PerspectiveScale;
class UIScaling;

/// The board as players see it: its ground, all that stands on it, and the camera above. A screen
/// shows it by putting view() on itself, at the corner of the stage.
class WorldDisplay : public BusListener {
public:
    WorldDisplay();
    ~WorldDisplay() override;
    void postConstruct();

    const std::shared_ptr<platform::Container>& view() const { return view_; }
    /// Above all figures, in pixels of the stage: numbers and signs of the pieces.
    platform::Container& labels() const { return *labels_; }
    /// Lies under everything, so far from the back left corner of the board.
    void setGround(std::shared_ptr<platform::DisplayObject> ground, platform::Point offset);

    /// Where a point of the board is on the stage, and the way back.
    platform::Point getScreenPoint(platform::Point board) const;
    platform::Point getBoardPoint(platform::Point stage) const;
    // On the stage, of a tile of the match.
    platform::Point middleOf(Tile tile) const;
    /// Where a piece on the tile stands.
    platform::Point feetOn(Tile tile) const;

private:
    void onScaled();
    void placeCamera();

    Inject<GetTileDisplayPoint> tiles_;
    Inject<ObjectView> objects_;
    Inject<PerspectiveScale> perspective_;
    Inject<platform::NativeStage> stage_;
    Inject<UIScaling> scaling_;
    std::shared_ptr<platform::Container> view_;
    std::shared_ptr<platform::Container> world_;
    std::shared_ptr<platform::Container> labels_;
    std::shared_ptr<platform::DisplayObject> ground_;
    platform::Point groundOffset_;
};

}  // namespace quill

#include "client/core/board/WorldDisplay.h"

#include <cmath>
#include <utility>

#include "client/core/board/GetTileDisplayPoint.h"
#include "client/core/board/ObjectView.h"
#include "client/core/board/PerspectiveScale.h"
#include "client/framework/display/UIScaling.h"
#include "platform/app/NativeStage.h"
#include "platform/display/Container.h"

namespace quill {

INJECTABLE(WorldDisplay)

namespace {

// In design points.
constexpr platform::Point TILE{116, 84};
// The tile at which the camera looks.
constexpr platform::Point CENTRE{16.5, 12.5};
constexpr platform::Point BACK_LEFT{12, 10};

/// Screens come and go, and dispose of what lies on them; the board stays.
class BoardView : public platform::Container {
public:
    void dispose() override {}
};

}  // namespace

WorldDisplay::WorldDisplay()
    : view_(std::make_shared<BoardView>()),
      world_(std::make_shared<platform::Container>()),
      labels_(std::make_shared<platform::Container>()) {
    view_->setName("board");
    view_->addChild(world_);
    view_->addChild(labels_);
    labels_->setTouchable(false);
}

WorldDisplay::~WorldDisplay() = default;

void WorldDisplay::postConstruct() {
    world_->addChild(objects_->display());
    // Before all who place something on the board when the window changes: this is built first.
    listen(UIEvent::SCALED, &WorldDisplay::onScaled);
    onScaled();
}

void WorldDisplay::onScaled() {
    perspective_->setTileSize({TILE.x * scaling_->scaleX(), TILE.y * scaling_->scaleY()});
    placeCamera();
    objects_->placeAll();
}

void WorldDisplay::placeCamera() {
    const platform::Point tile = perspective_->tileSize();
    world_->moveTo(stage_->width() / 2.0 - CENTRE.x * tile.x,
                   stage_->height() / 2.0 - CENTRE.y * tile.y);
    if (!ground_) return;
    // On whole pixels it needs no smoothing.
    ground_->moveTo(std::round(world_->x() + BACK_LEFT.x * tile.x + groundOffset_.x),
                    std::round(world_->y() + BACK_LEFT.y * tile.y + groundOffset_.y));
}

void WorldDisplay::setGround(std::shared_ptr<platform::DisplayObject> ground,
                             platform::Point offset) {
    if (ground_) ground_->removeFromParent(true);
    ground_ = std::move(ground);
    groundOffset_ = offset;
    if (!ground_) return;
    view_->addChildAt(ground_, 0);
    placeCamera();
}

platform::Point WorldDisplay::getScreenPoint(platform::Point board) const {
    const platform::Point view = perspective_->getPosition(board);
    return {view.x + world_->x(), view.y + world_->y()};
}

platform::Point WorldDisplay::getBoardPoint(platform::Point stage) const {
    return perspective_->inverseGetPosition({stage.x - world_->x(), stage.y - world_->y()});
}

platform::Point WorldDisplay::middleOf(Tile tile) const {
    return getScreenPoint(tiles_->getTileRealPoint(tile));
}

platform::Point WorldDisplay::feetOn(Tile tile) const {
    return getScreenPoint(tiles_->getTilePoint(tile));
}

}  // namespace quill

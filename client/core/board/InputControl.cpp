#include <cmath>
#include <utility>

#include "base/BusListener.h"
#include "client/core/board/EngineMouseEvent.h"
#include "client/core/board/ObjectView.h"
#include "client/core/board/PerspectiveScale.h"
#include "client/core/board/WorldDisplay.h"
#include "client/framework/config/PlatformConstants.h"
#include "client/framework/input/TapEvents.h"
#include "platform/app/NativeStage.h"
#include "platform/data/Geometry.h"
#include "platform/data/Numbers.h"
#include "platform/display/Container.h"
#include "platform/display/Display.h"
#include "platform/display/Touch.h"

namespace quill {

/// Tells the bus what the pointer does, with the tile that lies under it.
class InputControl : public BusListener {
public:
    void postConstruct();

private:
    void onTouch(const platform::TouchEvent& event);
    void onMove(const platform::Pointer& pointer);
    void onUp(const platform::Pointer& pointer);
    void onRightClick(const platform::Pointer& pointer);
    /// Whether a touch there would belong to something else than the board.
    bool isCovered(platform::Point stage) const;
    BoardPointer at(platform::Point stage) const;

    Inject<ObjectView> objects_;
    Inject<PerspectiveScale> perspective_;
    Inject<PlatformConstants> platform_;
    Inject<platform::Display> gpu_;
    Inject<platform::NativeStage> stage_;
    Inject<TapEvents> taps_;
    Inject<WorldDisplay> world_;
    TapStart down_;
};

INJECTABLE(InputControl)

void InputControl::postConstruct() {
    world_->view()->events().listen(platform::TOUCH, life_, this, &InputControl::onTouch);
    stage_->listen(platform::StageEvent::POINTER_MOVED, life_, this, &InputControl::onMove);
    stage_->listen(platform::StageEvent::POINTER_UP, life_, this, &InputControl::onUp);
    stage_->listen(platform::StageEvent::RIGHT_CLICK, life_, this, &InputControl::onRightClick);
}

BoardPointer InputControl::at(platform::Point stage) const {
    const platform::Point board = world_->getBoardPoint(stage);
    const platform::Point size = perspective_->tileSize();
    // In a window like a ribbon the pointer may be farther away than numbers of tiles reach.
    return {stage,
            {platform::toInt32(std::floor(board.x / size.x)),
             platform::toInt32(std::floor(board.y / size.y))}};
}

bool InputControl::isCovered(platform::Point stage) const {
    return !world_->view()->contains(gpu_->find(stage).get());
}

void InputControl::onTouch(const platform::TouchEvent& event) {
    if (event.touches.empty()) down_ = {};  // the window was left in the middle of it
    const platform::Touch* const touch = event.on(*world_->view());
    if (!touch) return;
    if (touch->phase == platform::TouchPhase::BEGAN) {
        down_.begin(touch->stage);
        send(EngineMouseEvent::MOUSE_DOWN, at(touch->stage));
    } else if (touch->phase == platform::TouchPhase::ENDED) {
        const BoardPointer place = at(down_.place().value_or(touch->stage));
        const bool isClick = std::exchange(down_, {}).stands();
        if (isClick) send(EngineMouseEvent::CLICK, place);
        send(EngineMouseEvent::MOUSE_UP, place);
    }
}

void InputControl::onMove(const platform::Pointer& pointer) {
    objects_->wake();
    down_.move({pointer.x, pointer.y}, taps_->leeway());
    // Or who rests a finger on a piece, near the edge of its tile, would draw it to the next.
    BoardPointer place = at(down_.place().value_or(platform::Point{pointer.x, pointer.y}));
    // A finger may well have something below it that it brings to the board.
    if (platform_->isPC() && isCovered(place.stage)) place.tile = BoardPointer::COVERED;
    send(EngineMouseEvent::MOUSE_MOVE, place);
}

void InputControl::onUp(const platform::Pointer& pointer) {
    send(EngineMouseEvent::MOUSE_UP_STAGE, {.stage = {pointer.x, pointer.y}});
}

void InputControl::onRightClick(const platform::Pointer& pointer) {
    const platform::Point place{pointer.x, pointer.y};
    if (!isCovered(place)) send(EngineMouseEvent::RIGHT_CLICK_STAGE, at(place));
}

}  // namespace quill

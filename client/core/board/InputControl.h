#pragma once

#include <optional>

#include "base/BusListener.h"
#include "platform/data/Geometry.h"

namespace platform {
class Display;
class NativeStage;
struct Pointer;
struct TouchEvent;
}  // namespace platform

namespace quill {

class ObjectView;
class PerspectiveScale;
class PlatformConstants;
class WorldDisplay;
struct BoardPointer;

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
    Inject<WorldDisplay> world_;
    std::optional<platform::Point> down_;  // where it went down, as long as it stays near
};

}  // namespace quill

#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "platform/display/Touch.h"
#include "platform/events/Lifetime.h"

namespace platform {

class NativeStage;
struct Pointer;

/// Turns what the pointer does to the window into touches of what lies under it.
class TouchInput {
public:
    using Find = std::function<std::shared_ptr<DisplayObject>(Point stage)>;

    /// `find` gives what lies at a point: the stage itself where nothing else does. A pointer that
    /// hovers is told only of a mouse.
    TouchInput(NativeStage& native, Find find, bool hovers);

    /// Without it the pointer touches nothing. A touch that was begun is taken back.
    void setEnabled(bool enabled);
    /// What lies under a resting mouse changes when the display does.
    void frame(double seconds, bool changed);

private:
    using Path = std::vector<std::shared_ptr<DisplayObject>>;

    void down(const Pointer& pointer);
    void moved(const Pointer& pointer);
    void up(const Pointer& pointer);
    void hover();
    void tell(TouchPhase phase);
    void takeBack();

    Find find_;
    bool hovers_;
    bool enabled_ = true;
    bool pressed_ = false;
    bool seen_ = false;  // whether the mouse has ever been over the window
    double time_ = 0;
    Point place_;
    std::shared_ptr<DisplayObject> target_;  // of the touch
    Path path_;                              // from its target up, as it was when it began
    std::weak_ptr<DisplayObject> hovered_;
    Lifetime life_;
};

}  // namespace platform

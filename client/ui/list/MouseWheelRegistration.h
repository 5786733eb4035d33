#pragma once

#include <memory>
#include <vector>

#include "base/Inject.h"
#include "platform/events/Lifetime.h"

namespace platform {
class DisplayObject;
class NativeStage;
struct Wheel;
}  // namespace platform

namespace quill {

class Scroller;

/// Gives the mouse wheel to the list under the pointer.
class MouseWheelRegistration {
public:
    void postConstruct();

    /// Until the list dies.
    void add(Scroller& list);

private:
    void onWheel(const platform::Wheel& wheel);

    Inject<platform::NativeStage> native_;
    std::vector<std::weak_ptr<platform::DisplayObject>> lists_;
    platform::Lifetime life_;
};

}  // namespace quill

#pragma once

#include "client/ui/Group.h"
#include "client/ui/list/ListLayout.h"

namespace platform {
class Display;
class NativeStage;
class Tweener;
struct Wheel;
}  // namespace platform

namespace quill {

class PlatformConstants;
class Scroller;

/// Two arrows that move a list, for who has a mouse. Each is seen while there is more on its side,
/// and leaves the wheel to a list on which it lies.
class ScrollArrows : public Group {
public:
    ScrollArrows(std::shared_ptr<Scroller> list, const ArrowLook& look)
        : list_(std::move(list)), look_(look) {}
    void postConstruct();

private:
    void onWheel(const platform::Wheel& wheel);
    void showOrHide();
    void show(const std::shared_ptr<Button>& arrow, bool isNeeded);

    Inject<platform::Display> display_;
    Inject<platform::NativeStage> native_;
    Inject<PlatformConstants> platform_;
    Inject<platform::Tweener> tweener_;
    std::shared_ptr<Scroller> list_;
    ArrowLook look_;
    std::shared_ptr<Button> back_;
    std::shared_ptr<Button> on_;
};

}  // namespace quill

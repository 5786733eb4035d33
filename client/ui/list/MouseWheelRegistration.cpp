/*
 * Offers each turn of the mouse wheel to the registered lists and passes it to the topmost one
 * that would take a touch at the pointer.
 */
#include "client/ui/list/MouseWheelRegistration.h"

#include "client/ui/list/Scroller.h"
#include "platform/app/NativeStage.h"

namespace quill {

INJECTABLE(MouseWheelRegistration)

namespace {

bool canBeScrolled(const Scroller& list, platform::Point place) {
    if (!list.takesTouchAt(place)) return false;
    // Reaches the end only if the list and all its ancestors are visible and touchable.
    const platform::DisplayObject* around = &list;
    while (around && around->visible() && around->touchable()) around = around->parent();
    return !around;
}

}  // namespace

void MouseWheelRegistration::postConstruct() {
    native_->listen(platform::StageEvent::WHEEL, life_, this, &MouseWheelRegistration::onWheel);
}

void MouseWheelRegistration::add(Scroller& list) {
    std::erase_if(lists_, [](const auto& known) { return known.expired(); });
    lists_.push_back(list.weak_from_this());
}

void MouseWheelRegistration::onWheel(const platform::Wheel& wheel) {
    std::shared_ptr<Scroller> highest;
    for (const auto& known : lists_) {
        // Lists are held weakly, so a dead one gives null here and is skipped.
        const auto list = std::static_pointer_cast<Scroller>(known.lock());
        if (!list || !canBeScrolled(*list, {wheel.x, wheel.y})) continue;
        // Between equals, the list added later wins.
        if (!highest || list->globalSort >= highest->globalSort) highest = list;
    }
    if (highest) highest->turnWheel(wheel.delta);
}

}  // namespace quill

#include "client/ui/list/ScrollArrows.h"

#include "client/framework/config/PlatformConstants.h"
#include "client/ui/button/Button.h"
#include "client/ui/list/Scroller.h"

namespace quill {

INJECTABLE(ScrollArrows)

void ScrollArrows::postConstruct() {
    if (!platform_->isPC()) return;
    list_->setButtonScroll(look_.step, look_.rowHeight);
    arrows_ = addGroup();
    const std::string keys = look_.large ? "pcScrollArrow_" : "pcScrollArrow_small_";
    const auto add = [&](const char* way, platform::Point place, void (Scroller::*move)()) {
        arrows_->addImageButton(
            keys + way, place.x, place.y, [list = list_.get(), move] { (list->*move)(); },
            ClickSounds::NAVIGATE);
    };
    if (list_->layout().scrollX) {
        add("left", look_.back, &Scroller::buttonLeft);
        add("right", look_.on, &Scroller::buttonRight);
    } else {
        add("up", look_.back, &Scroller::buttonUp);
        add("down", look_.on, &Scroller::buttonDown);
    }
    events().listen(platform::DisplayEvent::FRAME, life(), this, &ScrollArrows::showOrHide);
    showOrHide();
}

void ScrollArrows::showOrHide() {
    if (arrows_->visible() != list_->canScroll()) arrows_->setVisible(list_->canScroll());
}

}  // namespace quill

/*
 * Puts two arrow buttons beside a list on PC, which scroll it by steps. Each frame they are
 * compared with what the list still has before and behind, and appear or fade accordingly. The
 * wheel is passed on to the list while the pointer is over them.
 */
#include "client/ui/list/ScrollArrows.h"

#include "client/framework/config/PlatformConstants.h"
#include "client/ui/button/Button.h"
#include "client/ui/list/Scroller.h"
#include "platform/app/NativeStage.h"
#include "platform/display/Display.h"
#include "platform/tween/Tweener.h"

namespace quill {

INJECTABLE(ScrollArrows)

void ScrollArrows::postConstruct() {
    if (!platform_->isPC()) return;
    list_->setButtonScroll(look_.step, look_.rowHeight);
    const std::string keys = look_.large ? "pcScrollArrow_" : "pcScrollArrow_small_";
    const auto add = [&](const char* way, platform::Point place, void (Scroller::*move)()) {
        const auto arrow = addImageButton(
            keys + way, place.x, place.y, [list = list_.get(), move] { (list->*move)(); },
            ClickSounds::NAVIGATE);
        // Hidden at first, so that an arrow nobody needs doesn't appear just to fade out.
        arrow->setVisible(false);
        return arrow;
    };
    if (list_->layout().scrollX) {
        back_ = add("left", look_.back, &Scroller::buttonLeft);
        on_ = add("right", look_.on, &Scroller::buttonRight);
    } else {
        back_ = add("up", look_.back, &Scroller::buttonUp);
        on_ = add("down", look_.on, &Scroller::buttonDown);
    }
    events().listen(platform::DisplayEvent::FRAME, life(), this, &ScrollArrows::showOrHide);
    native_->listen(platform::StageEvent::WHEEL, life(), this, &ScrollArrows::onWheel);
    showOrHide();
}

void ScrollArrows::onWheel(const platform::Wheel& wheel) {
    const platform::Point place{wheel.x, wheel.y};
    // Only for an arrow that lies within the list's clip: there the hit is the arrow and not the
    // list.
    if (!list_->clip() || !list_->clip()->contains(list_->stageToLocal(place))) return;
    auto& stage = *display_->stage();
    const auto* touched = stage.hitTest(stage.stageToLocal(place));
    if (touched && contains(touched)) list_->turnWheel(wheel.delta);
}

void ScrollArrows::showOrHide() {
    show(back_, list_->hasMoreBefore());
    show(on_, list_->hasMoreBehind());
}

/// An arrow goes slowly: whoever clicks once more doesn't hit what lies beneath.
void ScrollArrows::show(const std::shared_ptr<Button>& arrow, bool isNeeded) {
    constexpr double SECONDS = 0.6;
    // A fading arrow counts as gone. So a fade isn't started anew each frame, and an arrow needed
    // again during its fade comes back at once in full.
    if (isNeeded == (arrow->visible() && !tweener_->isTweening(*arrow))) return;
    tweener_->stop(*arrow);
    arrow->setAlpha(1);
    arrow->setVisible(true);
    if (isNeeded) return;
    tweener_->to(arrow, SECONDS, {{platform::ALPHA, 0}},
                 {.ease = platform::Ease::QUAD_IN,
                  .onComplete = [&arrow = *arrow] { arrow.setVisible(false); }});
}

}  // namespace quill

#include "client/views/match/TransitionLoaderScreen.h"

#include "client/controller/Layers.h"
#include "client/controller/ViewController.h"
#include "client/ui/Brightness.h"
#include "platform/display/Display.h"
#include "platform/display/Image.h"

namespace quill {

INJECTABLE(TransitionLoaderScreen)

namespace {

constexpr double FADE = 0.2;    // seconds
constexpr double LONGEST = 20;  // should the new match never come

}  // namespace

void TransitionLoaderScreen::cover(bool isWhite, std::function<void()> covered) {
    remove();
    // Without room on the GPU the player sees how the matches change.
    if (const auto shot =
            display_->photograph(views_->getMainView(), display_->width(), display_->height())) {
        picture_ = std::make_shared<platform::Image>(*shot);
        views_->addToTransitionView(picture_);
        if (isWhite) tweener_->to(picture_, FADE, {{BRIGHTNESS, 1}});
        restart(LONGEST, &TransitionLoaderScreen::remove);
    }
    covered();
}

void TransitionLoaderScreen::uncover(std::function<void()> uncovered) {
    if (!picture_) return uncovered();
    tweener_->to(picture_, FADE, {{platform::ALPHA, 0}},
                 {.delay = tweener_->isTweening(*picture_) ? FADE : 0,
                  .onComplete = life_.guard([this, uncovered] {
                      remove();
                      uncovered();
                  })});
}

void TransitionLoaderScreen::remove() {
    cancel(&TransitionLoaderScreen::remove);
    if (const auto old = std::exchange(picture_, nullptr)) {
        tweener_->stop(*old);
        old->removeFromParent(true);
    }
}

}  // namespace quill

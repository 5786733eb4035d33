#include "client/views/screens/WaitingSign.h"

#include <utility>

#include "client/controller/StateController.h"
#include "client/controller/States.h"
#include "client/controller/ViewController.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/framework/display/UIScaling.h"
#include "client/ui/Figure.h"
#include "client/ui/Presets.h"
#include "platform/display/Image.h"

namespace quill {

INJECTABLE(WaitingSign)

namespace {

constexpr double BETWEEN_LOOKS = 0.25;  // seconds
constexpr double PATIENCE = 1;          // most answers come sooner

}  // namespace

void WaitingSign::postConstruct() {
    listen(UIEvent::SCALED, &WaitingSign::onScaled);
    look();
}

void WaitingSign::look() {
    waited_ = isPlayerWaiting() ? waited_ + BETWEEN_LOOKS : 0;
    if (waited_ > PATIENCE && !sign_) show();
    if (waited_ == 0) hide();
    restart(BETWEEN_LOOKS, &WaitingSign::look);
}

/// The title says in words what it waits for.
bool WaitingSign::isPlayerWaiting() const {
    return viewControl_->isLocked() && states_->state() != States::SPLASH_SCREEN &&
           (meta_->isWaiting() || states_->loading());
}

void WaitingSign::onScaled() {
    if (!sign_) return;
    hide();
    show();
}

void WaitingSign::hide() {
    if (const auto sign = std::exchange(sign_, nullptr)) sign->removeFromParent(true);
}

void WaitingSign::show() {
    const auto screen = scaling_->screen();
    sign_ = std::make_shared<platform::Container>();
    const auto shade = std::make_shared<platform::Quad>(screen.width, screen.height, 0x000000);
    shade->setAlpha(Shrouds::POPUP.alpha);
    shade->moveTo(screen.x, screen.y);
    sign_->addChild(shade);
    const auto wheel = injector_->instantiate<Figure>("loader-circle");
    wheel->setScale(scaling_->scaleY());
    wheel->moveTo(screen.x + screen.width / 2, screen.y + screen.height / 2);
    sign_->addChild(wheel);
    // For a moment it may outlast the lock, and must not take a tap then.
    for (const auto& part : sign_->children()) part->setTouchable(false);
    viewControl_->addToTransitionView(sign_);
}

}  // namespace quill

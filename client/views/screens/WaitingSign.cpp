#include <memory>
#include <utility>

#include "client/controller/BusDispatcher.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowController.h"
#include "client/core/menus/PlayerWait.h"
#include "client/framework/display/UIScaling.h"
#include "client/ui/Figure.h"
#include "client/ui/Group.h"
#include "client/ui/Presets.h"
#include "client/ui/button/BitmapTextButton.h"
#include "platform/display/Image.h"

namespace quill {

/// Turns a wheel while the player has to wait, so that nobody believes that the game stands still,
/// and offers the way out when there is one.
class WaitingSign : public BusDispatcher {
public:
    void postConstruct();

private:
    void look();
    bool isPlayerWaiting() const;
    void onScaled();
    void onArrived();
    void show();
    void hide();

    Inject<Injector> injector_;
    Inject<PlayerWait> wait_;
    Inject<StateController> states_;
    Inject<UIScaling> scaling_;
    Inject<WindowController> windows_;
    double waited_ = 0;  // seconds
    std::shared_ptr<Group> sign_;
    std::shared_ptr<Group> wayOut_;
};

INJECTABLE(WaitingSign)

namespace {

constexpr double BETWEEN_LOOKS = 0.25;  // seconds
constexpr double PATIENCE = 1;          // most answers come sooner
constexpr double LONG = 3;              // who waits so long may have other plans

}  // namespace

void WaitingSign::postConstruct() {
    listen(UIEvent::SCALED, &WaitingSign::onScaled);
    listen(StateEvent::LEAVING, &WaitingSign::onArrived);
    look();
}

void WaitingSign::look() {
    restart(BETWEEN_LOOKS, &WaitingSign::look);
    waited_ = isPlayerWaiting() ? waited_ + BETWEEN_LOOKS : 0;
    if (waited_ > PATIENCE && !sign_) show();
    wait_->isWayOutShown = sign_ && waited_ > LONG && wait_->mayLeave();
    if (sign_) wayOut_->setVisible(wait_->isWayOutShown);
    if (waited_ == 0) hide();
}

/// Before the title there are no pictures for it, and the title says in words what it waits for, as
/// long as one can read them.
bool WaitingSign::isPlayerWaiting() const {
    const bool isSaid = states_->state() == States::SPLASH_SCREEN &&
                        !windows_->isShown(Windows::ACCOUNT_REQUIRED);
    return states_->firstStateLoaded() && !isSaid && wait_->isOn();
}

void WaitingSign::onScaled() {
    if (!sign_) return;
    hide();
    show();
}

/// What the player has waited for is there, and mustn't begin in the dark.
void WaitingSign::onArrived() {
    waited_ = 0;
    wait_->isWayOutShown = false;
    hide();
}

void WaitingSign::hide() {
    wayOut_.reset();
    if (const auto sign = std::exchange(sign_, nullptr)) {
        viewControl_->removeFromTransitionView(sign, true);
    }
}

void WaitingSign::show() {
    constexpr double BELOW_THE_WHEEL = 70;
    constexpr double HALF_A_BUTTON = 76;
    const auto screen = scaling_->screen();
    const double scale = scaling_->scaleY();
    sign_ = injector_->instantiate<Group>();
    sign_->setScale(scale);
    sign_->moveTo(screen.x + screen.width / 2, screen.y + screen.height / 2);
    const double width = screen.width / scale, height = screen.height / scale;
    const auto shade = sign_->add(std::make_shared<platform::Quad>(width, height, 0x000000),
                                  -width / 2, -height / 2);
    shade->setAlpha(Shrouds::POPUP.alpha);
    sign_->addPart<Figure>(0, 0, "loader-circle");
    // For a moment they may outlast the wait, and must not take a tap then.
    for (const auto& part : sign_->children()) part->setTouchable(false);
    wayOut_ = sign_->addGroup(0, BELOW_THE_WHEEL);
    wayOut_->addButton("confirmWindowCancel", localeText("common.cancel"), -HALF_A_BUTTON, 0,
                       {.sound = ClickSounds::BACK}, [this] { wait_->leave(); });
    wayOut_->setVisible(false);
    viewControl_->addToTransitionView(sign_);
    viewControl_->settleTouches(sign_, true);
}

}  // namespace quill

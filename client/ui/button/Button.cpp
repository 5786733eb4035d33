/*
 * Everything shown sits in one inner container, so that scaling and lighting it leave the button's
 * own position and filter free for callers and for the grey look. Touches shrink or light that
 * container, while a tap plays the release and then runs the callbacks. Whether touches are taken
 * follows from two flags, enabled and spinning, so these must be set before setTouchable is
 * called. The spinner may load late, and is shown only if the wait still lasts.
 */
#include "client/ui/button/Button.h"

#include "client/controller/ViewController.h"
#include "client/framework/assets/BoneAssetLoader.h"
#include "client/framework/config/PlatformConstants.h"
#include "platform/display/AnimationClock.h"
#include "platform/display/Display.h"
#include "platform/display/Filter.h"
#include "platform/skeleton/Armature.h"

namespace quill {

INJECTABLE(Button)

namespace {

constexpr double PRESSED_SCALE = 0.92;
constexpr double PRESS_SECONDS = 0.05;
constexpr double TAP_SECONDS = 0.1;
constexpr double HIGHLIGHT = 0.1;
constexpr double GREY_DARKENING = -0.15;
constexpr double PALE = 0.15;  // on a page, darker buttons would stand out
constexpr const char* SPINNER = "loader-circle";
constexpr double SPINNER_PART = 0.6;   // of the background's height
constexpr double SPINNER_DELAY = 0.2;  // a quick answer needs none

}  // namespace

// The base method is named outright, as the override would put the container into itself.
Button::Button() : container_(std::make_shared<platform::Container>()) {
    Container::addChildAt(container_, 0);
}

void Button::postConstruct() {
    events().listen(TAP, life(), this, &Button::onTap);
    events().listen(platform::TOUCH, life(), this, &Button::onTouch);
}

void Button::addClickCallback(std::function<void()> callback) {
    callbacks_.push_back(std::move(callback));
}

void Button::setBackground(const std::shared_ptr<platform::DisplayObject>& background) {
    if (background == background_) return;
    if (background_) container_->removeChild(*background_);
    background_ = background;
    // Goes straight to the container, since this class's own addChildAt would put it at index 1 or
    // on top.
    container_->addChildAt(background_, 0);
    alignContainer();
}

platform::Rectangle Button::backgroundBounds() const {
    if (!background_) return container_->contentBounds();
    return boundsOf(background_->toParent(), background_->contentBounds());
}

platform::Point Button::middle() const {
    const auto bounds = backgroundBounds();
    return {bounds.x + bounds.width / 2, bounds.y + bounds.height / 2};
}

// Pivot and position get the same point, so nothing moves at scale 1. With content from 0 to 100,
// both are 50, and at 0.92 it spans 4 to 96. Must run again whenever the content changes its
// bounds.
void Button::alignContainer() {
    const auto bounds = container_->contentBounds();
    const platform::Point middle{bounds.x + bounds.width / 2, bounds.y + bounds.height / 2};
    container_->setPivot(middle.x, middle.y);
    container_->moveTo(middle.x, middle.y);
}

void Button::addChildAt(std::shared_ptr<platform::DisplayObject> child, int index) {
    // This object holds the container alone, so whatever comes on top of that is on top of all.
    const bool onTop = index >= count();
    // Any index below the top lands just above the background, or at the bottom if there is none.
    container_->addChildAt(std::move(child), onTop ? container_->count() : background_ ? 1 : 0);
    alignContainer();
}

void Button::removeChild(platform::DisplayObject& child, bool dispose) {
    if (&child == container_.get()) return Container::removeChild(child, dispose);
    container_->removeChild(child, dispose);
}

void Button::setTouchable(bool) { Group::setTouchable(enabled_ && !spinning_); }

void Button::setEnabled(bool enabled) {
    // The second test lets a call through when touchability lags behind the flag, as during a
    // spin.
    if (enabled == enabled_ && enabled == touchable()) return;
    enabled_ = enabled;
    setTouchable(enabled);
    enabled ? showAsEnabled() : showAsDisabled();
}

std::shared_ptr<platform::Filter> Button::grey() const {
    const auto grey = std::make_shared<platform::ColorFilter>();
    grey->adjustSaturation(subtleDisable_ ? -0.5 : -1);
    grey->adjustBrightness(subtleDisable_ ? PALE : GREY_DARKENING);
    return grey;
}

void Button::showAsDisabled() {
    looksDisabled_ = true;
    setFilter(grey());
}

void Button::showAsEnabled() {
    looksDisabled_ = false;
    setFilter(nullptr);
}

void Button::setSubtleDisable(bool subtle) {
    subtleDisable_ = subtle;
    if (looksDisabled_) showAsDisabled();
}

void Button::setHitSize(std::optional<platform::Point> size) {
    hitBox_.reset();
    if (!size) return;
    const auto bounds = contentBounds();
    // Grows evenly on both sides: content at x 10, 40 wide, with a size of 60 gives a box from 0
    // to 60. It is measured once, and doesn't follow later content.
    hitBox_ = platform::Rectangle{bounds.x - (size->x - bounds.width) / 2,
                                  bounds.y - (size->y - bounds.height) / 2, size->x, size->y};
}

platform::DisplayObject* Button::hitTest(platform::Point local) {
    if (!hitBox_) return Group::hitTest(local);
    return visible() && touchable() && hitBox_->contains(local) ? this : nullptr;
}

void Button::onTouch(const platform::TouchEvent& event) {
    platform_->isPC() ? hover(event) : press(event);
}

void Button::press(const platform::TouchEvent& event) {
    if (event.on(*this, platform::TouchPhase::BEGAN)) {
        scaleContainer(PRESSED_SCALE, PRESS_SECONDS);
    } else if (!event.on(*this) || event.on(*this, platform::TouchPhase::ENDED)) {
        scaleContainer(1, PRESS_SECONDS);
    }
}

void Button::hover(const platform::TouchEvent& event) {
    const bool over = event.on(*this) != nullptr;
    // Leaving always passes, even when disabled meanwhile, so the light can't stay on.
    if (over == isMouseOver_ || (over && (!enabled_ || hideMouseOver_))) return;
    isMouseOver_ = over;
    const auto light = over ? std::make_shared<platform::ColorFilter>() : nullptr;
    if (light) light->adjustBrightness(HIGHLIGHT);
    container_->setFilter(light);
}

void Button::scaleContainer(double scale, double seconds) {
    alignContainer();
    tweener_->to(container_, seconds, {{platform::SCALE_X, scale}, {platform::SCALE_Y, scale}});
}

void Button::showTapUp() {
    // A running press tween would fight the jump to the pressed size, from which the release
    // starts even after a very short tap.
    tweener_->stop(*container_);
    container_->setScale(PRESSED_SCALE);
    scaleContainer(1, TAP_SECONDS);
}

void Button::onTap() {
    showTapUp();
    const auto callbacks = callbacks_;  // they may change them, or remove this button
    for (const auto& callback : callbacks) callback();
}

void Button::startSpinner() {
    spinning_ = true;
    // The argument doesn't matter; the call applies the flag just set.
    setTouchable(true);
    updateSpinner();
    boneLoader_->preload(SPINNER, life().guard([this] { showSpinner(); }));
}

void Button::showSpinner() {
    // The wait may have ended before the asset came, or an earlier load may have made the wheel
    // already.
    if (!spinning_ || spinner_) return;
    spinner_ = boneLoader_->createAnimation(SPINNER);
    if (!spinner_) return;
    const auto& wheel = spinner_->display();
    // For a background 50 high and a wheel 100 high, the scale is 0.6 * 50 / 100 = 0.3.
    wheel->setScale(SPINNER_PART * backgroundBounds().height / wheel->contentBounds().height);
    wheel->moveTo(middle().x, middle().y);
    wheel->setVisible(false);
    container_->addChild(wheel);
    spinner_->play();
    display_->animations().add(spinner_);
    // Bound to the wheel's life, because endSpinner may dispose of it within the delay.
    tweener_->after(SPINNER_DELAY, wheel->life(), [&wheel = *wheel] { wheel.setVisible(true); });
}

void Button::endSpinner() {
    spinning_ = false;
    setTouchable(true);
    updateSpinner();
    if (!spinner_) return;
    // The clock must let go of the armature before it is disposed of.
    display_->animations().remove(*spinner_);
    std::exchange(spinner_, nullptr)->dispose();
}

void Button::dispose() {
    callbacks_.clear();
    // Comes before the base disposal, as it still uses the label and the clock.
    if (spinning_) endSpinner();
    Group::dispose();
}

}  // namespace quill

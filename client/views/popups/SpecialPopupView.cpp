/*
 * Carries a popup from fading in to being hidden. The compose methods make a shroud, and
 * composeOn() ties taps on it and the back keys to closing, then adds the picture; the methods
 * that change what a tap does need that shroud, so they come after composing. The ways out share
 * isClosing_, so that only the first one takes effect, and they tell the result to the listeners
 * before the window is hidden.
 */
#include "client/views/popups/SpecialPopupView.h"

#include <algorithm>
#include <cmath>

#include "client/controller/DialogPopupController.h"
#include "client/controller/Layers.h"
#include "client/controller/StateController.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowController.h"
#include "client/core/match/MatchActivity.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/framework/input/TapEvents.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Group.h"
#include "client/ui/ScreenPainting.h"
#include "client/ui/TextField.h"
#include "platform/display/Display.h"

namespace quill {

namespace {

// What is drawn small and shown large looks soft, and costs less than a blur.
constexpr double SOFT_SCALE = 0.5;
// Let what lies before them stand out; a board is livelier than any other screen.
constexpr std::uint32_t SHADE = 0xA0A0A0;
constexpr std::uint32_t SHADE_ON_BOARD = 0x595959;

}  // namespace

void SpecialPopupView::preloadBackground(const std::string& path) {
    backgroundPath_ = path;
    preloadImage(path);
}

void SpecialPopupView::compose() {
    // A match that is over but still on screen counts as not playing, so it gets the shaded
    // picture.
    const bool isPlaying = states_->inGame() && !activity_->isOver();
    isPlaying ? composeWithoutBlur(Shrouds::INVISIBLE) : composeShaded();
}

void SpecialPopupView::composeShaded() {
    fadeIn(Fades::STANDARD);
    composeOn(addBlurShroud());
}

void SpecialPopupView::composeWithoutBlur(const Shroud& shroud) {
    fadeIn(Fades::STANDARD);
    composeOn(addShroud(shroud));
}

void SpecialPopupView::composeOn(std::shared_ptr<platform::DisplayObject> shroud) {
    shroud_ = std::move(shroud);
    onTap(*shroud_, [this] { closeWithSound(); });
    events().listen(WindowController::GO_BACK, life(), [this] { goBack(); });
    background_ = addPicture(backgroundPath_);
    // Without a picture background_ stays null, and centerX(), centerY() and addPage() must not be
    // used, as they read it unchecked.
    if (!background_) return;
    centre(background_);
}

// This also silences goBack() in its basic form, since that only passes a tap on to the shroud.
void SpecialPopupView::ignoreShroud() { shroud_->events().unlistenAll(TAP); }

void SpecialPopupView::closeQuietlyOnShroud() {
    ignoreShroud();
    onTap(*shroud_, [this] { close(); });
}

void SpecialPopupView::keepTyped(std::shared_ptr<TextField> field) {
    typed_ = std::move(field);
    ignoreShroud();
    onTap(*shroud_, [this] {
        // While there is text a tap on the shroud does nothing, so a stray one can't lose it.
        // goBack() still closes.
        if (typed_->text().empty()) closeWithSound();
    });
}

std::shared_ptr<platform::DisplayObject> SpecialPopupView::addBlurShroud() {
    if (!serverConfig_->useBlurShrouds) return addShroud(Shrouds::DARK);
    const auto painting = injector_->instantiate<ScreenPainting>(
        [this](platform::Point corner, int width, int height) {
            return paintSoftly(corner, width, height);
        });
    return add(painting)->texture() ? painting : addShroud(Shrouds::LIGHT);
}

platform::Result<std::shared_ptr<platform::Texture>> SpecialPopupView::paintSoftly(
    platform::Point corner, int width, int height) {
    // Everything but this popup, what lies above it, and what is about to go.
    std::vector<std::shared_ptr<platform::DisplayObject>> hidden;
    // Stays true from this popup on, so the windows after it in the list are hidden as well. Only
    // visible ones are collected, otherwise the loop that shows them again would reveal windows
    // that were hidden before.
    bool isAbove = false;
    for (const auto& window : viewControl_->getWindowView().children()) {
        isAbove = isAbove || window == shared_from_this();
        const auto* view = dynamic_cast<const View*>(window.get());
        const bool isGoing = view && view->isClosing();
        if (window->visible() && (isAbove || isGoing)) hidden.push_back(window);
    }
    for (const auto& window : hidden) window->setVisible(false);
    // So is a page that is being turned.
    auto& passing = viewControl_->getTransitionView();
    passing.setVisible(false);
    auto& main = viewControl_->getMainView();
    main.setScale(SOFT_SCALE);
    // Moves the wanted corner to the origin of the small picture: a corner at -100 shifts the view
    // by 50.
    main.moveTo(-corner.x * SOFT_SCALE, -corner.y * SOFT_SCALE);
    const auto small = display_->photograph(main, static_cast<int>(std::ceil(width * SOFT_SCALE)),
                                            static_cast<int>(std::ceil(height * SOFT_SCALE)));
    // The view goes back to scale 1 and place 0, and the windows reappear, before the result is
    // looked at. So a failed photograph leaves the screen as it was.
    main.setScale(1);
    main.moveTo(0, 0);
    passing.setVisible(true);
    for (const auto& window : hidden) window->setVisible(true);
    if (!small) return small;
    const auto large = std::make_shared<platform::Image>(*small);
    large->setOpaque(true);
    large->setColor(states_->inGame() ? SHADE_ON_BOARD : SHADE);
    large->setScale(1 / SOFT_SCALE);
    // The second photograph bakes the enlarging and the shade into one texture of full size.
    // Rounding up before keeps it covered: 1001 wide becomes 501, and doubled 1002.
    return display_->photograph(*large, width, height);
}

std::shared_ptr<Group> SpecialPopupView::popIn() {
    // Taken before the group is added, so that the group isn't put into itself. The shroud stays
    // outside, as it must not spring up with the rest.
    const auto parts = children();
    const auto content = addGroup();
    for (const auto& part : parts) {
        if (part != shroud_) content->addChild(part);
    }
    rewardPopIn(content);
    return content;
}

void SpecialPopupView::rewardPopIn(const std::shared_ptr<platform::DisplayObject>& content) {
    constexpr double FIRST = 0.12;  // seconds
    const auto scaleTo = [&](double part) -> platform::TweenValues<platform::DisplayObject> {
        return {{platform::SCALE_X, part * content->scaleX()},
                {platform::SCALE_Y, part * content->scaleY()}};
    };
    // Both goals are worked out before the content is shrunk, because scaleTo() reads the present
    // scale. Content at 0.8 starts at 0.04, reaches 0.36 after 0.12 seconds and ends at 0.8.
    const auto halfWay = scaleTo(0.45);
    const auto end = scaleTo(1);
    content->setScaleX(0.05 * content->scaleX());
    content->setScaleY(0.05 * content->scaleY());
    tweener_->from(content, 0.05, {{platform::ALPHA, 0}});
    tweener_->to(content, FIRST, halfWay, {.ease = platform::Ease::LINEAR});
    tweener_->to(content, 0.8, end, {.ease = platform::Ease::ELASTIC_OUT, .delay = FIRST});
}

// With a text field the shroud may refuse to close, so the keys go around it.
void SpecialPopupView::goBack() { typed_ ? closeWithSound() : shroud_->tell(TAP); }

void SpecialPopupView::closeOnTap() {
    events().listen(TAP, life(), this, &SpecialPopupView::closeWithSound);
    events().listen(WindowController::GO_BACK, life(), this, &SpecialPopupView::closeWithSound);
}

void SpecialPopupView::closeOnLaterTap() {
    constexpr double POPPING_IN = 0.3;  // seconds
    after(POPPING_IN, &SpecialPopupView::closeOnTap);
}

std::shared_ptr<Group> SpecialPopupView::addPage() {
    constexpr double RIM = 3;  // of the picture
    // The group's origin is the picture's upper left corner, moved in by the rim: a picture 600
    // wide puts it at -297.
    return addGroup(RIM - centerX(), -centerY());
}

void SpecialPopupView::dispatchConfirm() {
    if (isClosing_) return;
    close();
    // Listeners hear of the confirmation at once, not after the fade. They are then forgotten, or
    // onFadedOut() would also tell them that the popup was cancelled.
    tell(WindowResult::CONFIRMED, externalData());
    forgetResultListeners();
}

void SpecialPopupView::closeFromButton() {
    if (isClosing_) return;
    sound_->playSound(SoundKey::BACK);
    close();
    // The listeners are kept here, so after this they also get CLOSED and CANCELLED when the fade
    // ends.
    tell(WindowResult::CANCELLED_WITH_BUTTON, externalData());
}

void SpecialPopupView::closeWithSound() {
    if (isClosing_) return;
    sound_->playSound(SoundKey::BACK);
    close();
}

void SpecialPopupView::close() {
    // Sets the flag and reads the old one in one step, so a second call starts no second fade.
    if (std::exchange(isClosing_, true)) return;
    fadeOut(Fades::STANDARD_OUT, [this] { onFadedOut(); });
}

void SpecialPopupView::onFadedOut() {
    tell(WindowResult::CLOSED, externalData());
    tell(WindowResult::CANCELLED, externalData());
    forgetResultListeners();
    windows_->hideWindow(name());
}

// Leaves at once, without a fade, and no listener is told a result.
void SpecialPopupView::abandon() {
    forgetResultListeners();
    windows_->hideWindow(name());
}

}  // namespace quill

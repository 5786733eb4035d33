#include "views/popups/SpecialPopupView.h"

#include "controller/state/StateController.h"
#include "controller/view/Layers.h"
#include "controller/view/ViewController.h"
#include "controller/window/DialogPopupController.h"
#include "controller/window/WindowController.h"
#include "core/remote/ServerConfigData.h"
#include "framework/display/UIScaling.h"
#include "framework/sound/SoundSystem.h"
#include "platform/display/Display.h"
#include "platform/display/Filter.h"

namespace client {

namespace {

// Pictures are drawn larger than they are shown, so that they stay sharp on large screens.
constexpr double PICTURE_SCALE = 0.807;
constexpr double BLUR = 1;  // pixels
constexpr double BLUR_RESOLUTION = 1.2;
constexpr std::uint32_t SHADE = 0xA0A0A0;  // so that the popup stands out

}  // namespace

void SpecialPopupView::preloadBackground(const std::string& path) {
    backgroundPath_ = path;
    preloadImage(path);
}

void SpecialPopupView::compose() {
    fadeIn(Fades::STANDARD);
    composeOn(states_->inGame() ? addShroud(Shrouds::INVISIBLE) : addBlurShroud(SHADE));
}

void SpecialPopupView::composeWithoutBlur(const Shroud& shroud) {
    fadeIn(Fades::STANDARD);
    composeOn(addShroud(shroud));
}

void SpecialPopupView::composeOn(std::shared_ptr<platform::DisplayObject> shroud) {
    shroud_ = std::move(shroud);
    onTap(*shroud_, [this] { closeWithSound(); });
    background_ = addPicture(backgroundPath_);
    if (!background_) return;
    background_->setScale(PICTURE_SCALE);
    centre(background_);
}

void SpecialPopupView::ignoreShroud() { shroud_->events().unlistenAll(TAP); }

std::shared_ptr<platform::DisplayObject> SpecialPopupView::addBlurShroud(std::uint32_t tint) {
    if (!serverConfig_->useBlurShrouds) return addShroud(Shrouds::DARK);
    auto& main = viewControl_->getMainView();
    // Softened once, in the picture, and not in each frame.
    main.setFilter(std::make_shared<platform::BlurFilter>(BLUR, BLUR, BLUR_RESOLUTION));
    const auto stage = display_->photograph(main, display_->width(), display_->height());
    main.setFilter(nullptr);
    if (!stage) return addShroud(Shrouds::LIGHT);
    const auto picture = std::make_shared<platform::Image>((*stage)->part(scaling_->screen()));
    picture->setOpaque(true);
    picture->setColor(tint);
    addCover(picture);
    return picture;
}

void SpecialPopupView::rewardPopIn(const std::shared_ptr<platform::DisplayObject>& content) {
    constexpr double FIRST = 0.12;  // seconds
    const auto scaleTo = [&](double part) -> platform::TweenValues<platform::DisplayObject> {
        return {{platform::SCALE_X, part * content->scaleX()},
                {platform::SCALE_Y, part * content->scaleY()}};
    };
    const auto halfWay = scaleTo(0.45);
    const auto end = scaleTo(1);
    content->setScaleX(0.05 * content->scaleX());
    content->setScaleY(0.05 * content->scaleY());
    tweener_->from(content, 0.05, {{platform::ALPHA, 0}});
    tweener_->to(content, FIRST, halfWay, {.ease = platform::Ease::LINEAR});
    tweener_->to(content, 0.8, end, {.ease = platform::Ease::ELASTIC_OUT, .delay = FIRST});
}

void SpecialPopupView::closeOnTap() {
    events().listen(TAP, life(), this, &SpecialPopupView::closeWithSound);
}

void SpecialPopupView::dispatchConfirm() {
    tell(WindowResult::CONFIRMED, externalData());
    removeResultListeners();
    close();
}

void SpecialPopupView::closeFromButton() {
    sound_->playSound("click_out");
    tell(WindowResult::CANCELLED_WITH_BUTTON, externalData());
    close();
}

void SpecialPopupView::closeWithSound() {
    if (isClosing_) return;
    sound_->playSound("click_out");
    close();
}

void SpecialPopupView::close() {
    if (std::exchange(isClosing_, true)) return;
    fadeOut(Fades::STANDARD_OUT, [this] { onFadedOut(); });
}

void SpecialPopupView::onFadedOut() {
    tell(WindowResult::CLOSED, externalData());
    tell(WindowResult::CANCELLED, externalData());
    removeResultListeners();
    windows_->hideWindow(name());
}

void SpecialPopupView::onCmsFailed() {
    removeResultListeners();
    dialogs_->connectionError();
    windows_->hideWindow(name());
}

void SpecialPopupView::removeResultListeners() {
    for (const auto& result : {WindowResult::CONFIRMED, WindowResult::CANCELLED_WITH_BUTTON,
                               WindowResult::CLOSED, WindowResult::CANCELLED}) {
        events().unlistenAll(result);
    }
}

}  // namespace client

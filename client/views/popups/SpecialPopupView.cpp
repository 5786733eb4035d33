#include "views/popups/SpecialPopupView.h"

#include "controller/state/StateController.h"
#include "controller/view/ViewController.h"
#include "controller/window/WindowController.h"
#include "framework/sound/SoundSystem.h"

namespace client {

namespace {

constexpr const char* PANEL = "background/qm_hud_popup.png";
constexpr double FADE_IN = 0.1;  // seconds
constexpr double FADE_OUT = 0.065;
constexpr double SHROUD = 0.4;
// In a match the board stays bright; the shroud only catches taps.
constexpr double INVISIBLE_SHROUD = 0.0001;

}  // namespace

SpecialPopupView::SpecialPopupView() { requireImage(PANEL); }

void SpecialPopupView::compose() {
    tweener_->from(std::static_pointer_cast<platform::DisplayObject>(shared_from_this()), FADE_IN,
                   {{platform::ALPHA, 0}}, {.ease = platform::Ease::LINEAR});
    shroud_ = addShroud(states_->inGame() ? INVISIBLE_SHROUD : SHROUD);
    background_ = addImage(PANEL, 0, 0);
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
    tweener_->to(
        std::static_pointer_cast<platform::DisplayObject>(shared_from_this()), FADE_OUT,
        {{platform::ALPHA, 0}},
        {.ease = platform::Ease::LINEAR, .onComplete = life().guard([this] { onFadedOut(); })});
}

void SpecialPopupView::onFadedOut() {
    tell(WindowResult::CLOSED, externalData());
    tell(WindowResult::CANCELLED, externalData());
    removeResultListeners();
    windows_->hideWindow(name());
}

void SpecialPopupView::removeResultListeners() {
    for (const auto& result : {WindowResult::CONFIRMED, WindowResult::CANCELLED_WITH_BUTTON,
                               WindowResult::CLOSED, WindowResult::CANCELLED}) {
        events().unlistenAll(result);
    }
}

}  // namespace client

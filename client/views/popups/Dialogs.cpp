#include "views/popups/Dialogs.h"

#include "controller/view/ViewController.h"
#include "framework/sound/SoundSystem.h"

namespace client {

INJECTABLE(AlertDialogView)
INJECTABLE(ConfirmDialogView)
INJECTABLE(OutOfDateView)

namespace {

constexpr double BODY_SIZE = 26;
constexpr double BODY_SIZE_BELOW_TITLE = 24;
constexpr double BODY_WIDTH = 320;
constexpr double TITLE_SIZE = 32;
constexpr double TITLE_WIDTH = 330;
constexpr double TITLE_GAP = 24;
constexpr double TITLED_RISE = 8;
constexpr std::uint32_t WHITE = 0xFFFFFF;

}  // namespace

void AlertDialogView::compose() {
    SpecialPopupView::compose();
    closeOnTap();
    const auto title = externalData()->text("title");
    if (title.empty()) {
        addText(externalData()->text("text"), 0, 0, BODY_SIZE, WHITE, BODY_WIDTH);
        return;
    }
    const auto head = addText(title, 0, 0, TITLE_SIZE, WHITE, TITLE_WIDTH);
    const auto body =
        addText(externalData()->text("text"), 0, 0, BODY_SIZE_BELOW_TITLE, WHITE, BODY_WIDTH);
    const double height = head->height() + TITLE_GAP + body->height();
    head->setY(-height / 2 + head->height() / 2 - TITLED_RISE);
    body->setY(height / 2 - body->height() / 2 - TITLED_RISE);
}

std::string ConfirmDialogView::label(const char* textName, const char* keyName) const {
    const auto& data = *externalData();
    return data.text("textKey").empty() ? data.text(textName) : localeText(data.text(keyName));
}

void ConfirmDialogView::compose() {
    constexpr double BUTTON_X = 95;
    constexpr double BUTTON_Y = 88;
    constexpr double BUTTON_TOP = BUTTON_Y - 35;
    SpecialPopupView::compose();
    if (externalData()->get<bool>("closeOnTapShroud")) {
        shroud_->events().listen(TAP, shroud_->life(), [this] { close(); });
    }
    const double top = -background_->height() / 2;
    addText(label("text", "textKey"), 0, (top + BUTTON_TOP) / 2, BODY_SIZE, WHITE, BODY_WIDTH);
    addButton("qm_confirmWindowConfirm", label("confirmText", "confirmTextKey"), BUTTON_X, BUTTON_Y,
              [this] {
                  dispatchConfirm();
                  sound_->playSound("ui_confirm_2");
              });
    addButton("qm_confirmWindowCancel", label("cancelText", "cancelTextKey"), -BUTTON_X, BUTTON_Y,
              [this] { closeFromButton(); });
}

void OutOfDateView::compose() {
    SpecialPopupView::compose();
    shroud_->events().listen(TAP, shroud_->life(), [this] { closeWithSound(); });
    addText(localeText("outOfDate.body"), 0, 0, BODY_SIZE, WHITE, BODY_WIDTH);
}

}  // namespace client

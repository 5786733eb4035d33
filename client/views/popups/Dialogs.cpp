#include <utility>

#include "client/controller/DialogPopupController.h"
#include "client/controller/MenuEvent.h"
#include "client/framework/config/PlatformConstants.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/views/popups/SpecialPopupView.h"

namespace quill {

/// A few words on a small panel above the shaded screen.
class DialogView : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;
};

/// A text, with or without a title, that goes away at the next tap.
class AlertDialogView : public DialogView {
protected:
    void compose() override;

private:
    void addWayOn();
};

/// A question with a button to confirm and one to cancel.
class ConfirmDialogView : public DialogView {
protected:
    void compose() override;
    void goBack() override { mayWait() ? closeWithSound() : closeFromButton(); }

private:
    bool mayWait() const { return hasOption(DialogPopupController::MAY_WAIT); }
    std::string label(const char* textName, const char* keyName) const;
};

/// Says that this build is too old, and ends it where the player can then start the new one.
class OutOfDateView : public DialogView {
protected:
    void compose() override;

private:
    void continueClick();

    Inject<PlatformConstants> platform_;
};

INJECTABLE(AlertDialogView)
INJECTABLE(ConfirmDialogView)
INJECTABLE(OutOfDateView)

namespace {

constexpr TextStyle BODY{.size = 26, .width = 320};
constexpr TextStyle TITLE{.size = 32, .width = 330};
constexpr TextStyle BODY_BELOW_TITLE{.size = 24, .width = 320};

}  // namespace

void DialogView::init() { preloadBackground("background/qm_hud_popup.png"); }

void DialogView::compose() { composeWithoutBlur(Shrouds::STANDARD); }

void AlertDialogView::compose() {
    constexpr double GAP = 24;
    const double rise = externalData()->has(DialogPopupController::WAY_ON) ? 44 : 8;
    DialogView::compose();
    closeOnTap();
    addWayOn();
    const auto title = externalData()->text("title");
    const auto text = externalData()->text("text");
    if (title.empty()) {
        addLabel(text, 0, 0, BODY);
        return;
    }
    const auto head = addLabel(title, 0, 0, TITLE);
    const auto body = addLabel(text, 0, 0, BODY_BELOW_TITLE);
    const double height = head->height() + GAP + body->height();
    head->setY(-height / 2 + head->height() / 2 - rise);
    body->setY(height / 2 - body->height() / 2 - rise);
}

/// A tap on the button confirms, any other one only closes the alert.
void AlertDialogView::addWayOn() {
    constexpr double Y = 90;
    const std::string words = externalData()->text(DialogPopupController::WAY_ON);
    if (words.empty()) return;
    addButton("confirmWindowConfirm", words, 0, 0, {.sound = ClickSounds::NAVIGATE}, [this] {
        dispatchConfirm();
    })->moveTo(0, Y);
}

std::string ConfirmDialogView::label(const char* textName, const char* keyName) const {
    const auto& data = *externalData();
    return data.text("textKey").empty() ? data.text(textName) : localeText(data.text(keyName));
}

void ConfirmDialogView::compose() {
    constexpr double BUTTON_Y = 53;
    DialogView::compose();
    mayWait() ? closeQuietlyOnShroud() : ignoreShroud();
    addLabel(label("text", "textKey"), 0, (BUTTON_Y - centerY()) / 2, BODY);
    const char* red = "confirmWindowCancel";
    const char* green = "confirmWindowConfirm";
    if (externalData()->get<bool>(DialogPopupController::IS_LOSS)) std::swap(red, green);
    addButton(red, label("cancelText", "cancelTextKey"), -168, BUTTON_Y,
              {.sound = ClickSounds::NONE}, [this] { closeFromButton(); });
    addButton(green, label("confirmText", "confirmTextKey"), 12, BUTTON_Y,
              [this] { dispatchConfirm(); });
}

void OutOfDateView::compose() {
    DialogView::compose();
    addLabel(localeText(platform_->isPC() ? "outOfDate.body.pc" : "outOfDate.body"), 0, 0, BODY);
    onTap(*this, [this] { continueClick(); });
}

// Nobody here sells or updates the game, so a desk can only make room for the new one.
void OutOfDateView::continueClick() {
    if (platform_->isPC()) send(MenuEvent::EXIT_APP);
}

}  // namespace quill

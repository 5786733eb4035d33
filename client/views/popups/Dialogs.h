#pragma once

#include "client/views/popups/SpecialPopupView.h"

namespace quill {

class PlatformConstants;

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
    void goBack() override { closeFromButton(); }

private:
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

}  // namespace quill

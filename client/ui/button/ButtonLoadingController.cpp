#include "client/ui/button/ButtonLoadingController.h"

#include "client/ui/button/Button.h"

namespace quill {

INJECTABLE(ButtonLoadingController)

void ButtonLoadingController::beginButtonLoad(Button* button) {
    beginLoadingForThis(Lock::SHOW);
    if (button) button->startSpinner();
}

void ButtonLoadingController::endButtonLoad(Button* button) {
    endLoadingForThis();
    if (button) button->endSpinner();
}

}  // namespace quill

#include "ui/button/ButtonLoadingController.h"

#include "ui/button/BitmapTextButton.h"

namespace client {

INJECTABLE(ButtonLoadingController)

void ButtonLoadingController::beginButtonLoad(BitmapTextButton* button) {
    beginLoadingForThis();
    if (button) button->startSpinner();
}

void ButtonLoadingController::endButtonLoad(BitmapTextButton* button) {
    endLoadingForThis();
    if (button) button->endSpinner();
}

}  // namespace client

#include "ui/button/ButtonLoadingController.h"

#include "ui/button/Button.h"

namespace client {

INJECTABLE(ButtonLoadingController)

void ButtonLoadingController::beginButtonLoad(Button* button) {
    beginLoadingForThis();
    if (button) button->startSpinner();
}

void ButtonLoadingController::endButtonLoad(Button* button) {
    endLoadingForThis();
    if (button) button->endSpinner();
}

}  // namespace client

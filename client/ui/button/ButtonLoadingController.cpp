/*
 * Pairs a button's spinner with the wait for an answer; without a button, the wait still begins
 * and ends.
 */
#include "client/ui/button/ButtonLoadingController.h"

#include "client/controller/AnswerWait.h"
#include "client/ui/button/Button.h"

namespace quill {

INJECTABLE(ButtonLoadingController)

void ButtonLoadingController::beginButtonLoad(Button* button) {
    wait_->begin();
    if (button) button->startSpinner();
}

void ButtonLoadingController::endButtonLoad(Button* button) {
    wait_->end();
    if (button) button->endSpinner();
}

}  // namespace quill

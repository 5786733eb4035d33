#include "client/framework/app/TweenController.h"

#include "client/framework/app/AppPauseState.h"
#include "platform/app/NativeStage.h"
#include "platform/tween/NextFrame.h"

namespace quill {

INJECTABLE(TweenController)

void TweenController::postConstruct() {
    stage_->listen(platform::StageEvent::ACTIVATED, life_, this, &TweenController::onStage);
    stage_->listen(platform::StageEvent::DEACTIVATED, life_, this, &TweenController::onStage);
}

void TweenController::onStage() {
    // Made after an earlier pause, this call isn't frozen by it.
    if (stopEverything_->shouldBeStopped()) after(platform::NEXT_FRAME, &TweenController::update);
}

void TweenController::update() {
    if (appState_->paused()) {
        tweener_->pauseAll();
    } else {
        tweener_->resumeAll();
    }
}

}  // namespace quill

#include "client/framework/app/TweenController.h"

#include "client/framework/app/AppPauseState.h"
#include "client/framework/app/StopEverythingOnDeactivateStrategy.h"
#include "platform/app/NativeStage.h"
#include "rules/actions/PlaybackStateModel.h"
#include "rules/actions/TweenControlEvent.h"

namespace quill {

INJECTABLE(TweenControlStrategy)
INJECTABLE(TweenController)

bool TweenControlStrategy::pause() const { return appState_->paused() || playbackState_->paused(); }

void TweenController::postConstruct() {
    listen(TweenControlEvent::UPDATE, &TweenController::update);
    stage_->listen(platform::StageEvent::ACTIVATED, life_, this, &TweenController::onStage);
    stage_->listen(platform::StageEvent::DEACTIVATED, life_, this, &TweenController::onStage);
}

void TweenController::onStage() {
    // Made after an earlier pause, this call isn't frozen by it.
    if (stopEverything_->shouldBeStopped()) after(0.01, &TweenController::update);
}

void TweenController::update() {
    if (strategy_->pause()) {
        tweener_->pauseAll();
    } else {
        tweener_->resumeAll();
    }
}

}  // namespace quill

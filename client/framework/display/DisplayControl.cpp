/*
 * Ties the display layer to the native stage: it takes the window's size and follows activation
 * and deactivation. startup() has to come first, as it registers the stage listeners and starts
 * the display.
 */
#include "client/framework/display/DisplayControl.h"

#include "client/framework/app/AppPauseState.h"
#include "platform/app/NativeStage.h"
#include "platform/display/Display.h"

namespace quill {

INJECTABLE(DisplayControl)

void DisplayControl::startup(std::shared_ptr<platform::Container> root,
                             std::function<void()> callback) {
    stage_->listen(platform::StageEvent::ACTIVATED, life_, this, &DisplayControl::onActivate);
    stage_->listen(platform::StageEvent::DEACTIVATED, life_, this, &DisplayControl::onDeactivate);
    display_->start([root] { return root; },
                    [this, callback = std::move(callback)] {
                        // Set before the callback, which thus finds isStarted() true and the
                        // display already sized.
                        started_ = true;
                        resize();
                        callback();
                    });
}

void DisplayControl::resize() { display_->resize(stage_->width(), stage_->height()); }

void DisplayControl::onActivate() {
    // The strategy may have left the display running on deactivation; then there is nothing to
    // resume.
    if (display_->isStopped()) display_->resume();
}

void DisplayControl::onDeactivate() {
    if (stopEverything_->shouldBeStopped()) display_->stop();
}

}  // namespace quill

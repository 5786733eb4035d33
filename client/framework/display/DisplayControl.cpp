#include "framework/display/DisplayControl.h"

#include "controller/view/Layers.h"
#include "framework/app/StopEverythingOnDeactivateStrategy.h"
#include "platform/app/NativeStage.h"
#include "platform/display/Display.h"

namespace client {

INJECTABLE(DisplayControl)

void DisplayControl::startup(std::function<void()> callback) {
    stage_->listen(platform::StageEvent::ACTIVATED, life_, this, &DisplayControl::onActivate);
    stage_->listen(platform::StageEvent::DEACTIVATED, life_, this, &DisplayControl::onDeactivate);
    const auto root = std::static_pointer_cast<platform::Container>(view_->shared_from_this());
    display_->start([root] { return root; },
                    [this, callback = std::move(callback)] {
                        started_ = true;
                        resize();
                        callback();
                    });
}

void DisplayControl::resize() { display_->resize(stage_->width(), stage_->height()); }

void DisplayControl::onActivate() {
    if (display_->isStopped()) display_->resume();
}

void DisplayControl::onDeactivate() {
    if (stopEverything_->shouldBeStopped()) display_->stop();
}

}  // namespace client

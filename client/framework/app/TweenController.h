#pragma once

#include "base/BusListener.h"

namespace platform {
class NativeStage;
}

namespace quill {

class AppPauseState;
class StopEverythingOnDeactivateStrategy;

/// Lets all tweens and delayed calls stand still while the application does.
class TweenController : public BusListener {
public:
    void postConstruct();
    void update();

private:
    void onStage();

    Inject<AppPauseState> appState_;
    Inject<StopEverythingOnDeactivateStrategy> stopEverything_;
    Inject<platform::NativeStage> stage_;
};

}  // namespace quill

#pragma once

#include "base/BusListener.h"

namespace platform {
class NativeStage;
}

namespace quill {

class AppPauseState;
class PlaybackStateModel;
class StopEverythingOnDeactivateStrategy;

/// Whether tweens and delayed calls stand still.
class TweenControlStrategy {
public:
    bool pause() const;

private:
    Inject<AppPauseState> appState_;
    Inject<PlaybackStateModel> playbackState_;
};

/// Freezes and resumes all tweens and delayed calls as the strategy says.
class TweenController : public BusListener {
public:
    void postConstruct();
    void update();

private:
    void onStage();

    Inject<TweenControlStrategy> strategy_;
    Inject<StopEverythingOnDeactivateStrategy> stopEverything_;
    Inject<platform::NativeStage> stage_;
};

}  // namespace quill

#pragma once

#include <functional>

#include "framework/injector/Inject.h"
#include "platform/events/Lifetime.h"

namespace platform {
class Display;
class NativeStage;
}  // namespace platform

namespace client {

class MainView;
class StopEverythingOnDeactivateStrategy;

/// Starts the GPU display layer with the main view as its root, and lets it rest while the
/// application is in the background.
class DisplayControl {
public:
    void startup(std::function<void()> callback);
    /// Gives the display the size of the window.
    void resize();
    bool isStarted() const { return started_; }

private:
    void onActivate();
    void onDeactivate();

    Inject<platform::Display> display_;
    Inject<platform::NativeStage> stage_;
    Inject<MainView> view_;
    Inject<StopEverythingOnDeactivateStrategy> stopEverything_;
    platform::Lifetime life_;
    bool started_ = false;
};

}  // namespace client

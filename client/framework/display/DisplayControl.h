#pragma once

#include <functional>
#include <memory>

#include "base/Inject.h"
#include "platform/events/Lifetime.h"

namespace platform {
class Container;
class Display;
class NativeStage;
}  // namespace platform

namespace quill {

class StopEverythingOnDeactivateStrategy;

/// Starts the GPU display layer with the root of all that is shown, and lets it rest while the
/// application is in the background.
class DisplayControl {
public:
    void startup(std::shared_ptr<platform::Container> root, std::function<void()> callback);
    /// Gives the display the size of the window.
    void resize();
    bool isStarted() const { return started_; }

private:
    void onActivate();
    void onDeactivate();

    Inject<platform::Display> display_;
    Inject<platform::NativeStage> stage_;
    Inject<StopEverythingOnDeactivateStrategy> stopEverything_;
    platform::Lifetime life_;
    bool started_ = false;
};

}  // namespace quill

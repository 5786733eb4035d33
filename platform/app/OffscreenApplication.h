#pragma once

#include "platform/app/Application.h"
#include "platform/app/GlWindow.h"
#include "platform/app/NativeStage.h"
#include "platform/app/Runtime.h"
#include "platform/events/Lifetime.h"

namespace platform {

/// A real GL context without window and screen. Whoever made it is the player: they send the events
/// of its stage, minimise it by setActive(), and read in its runtime what the client asked for.
class OffscreenApplication : public Application {
public:
    explicit OffscreenApplication(int width = 1136, int height = 640);

    MemoryStage& stage() override { return stage_; }
    MemoryRuntime& runtime() override { return runtime_; }
    void pollEvents() override {}
    void present() override { window_.present(); }
    /// Waits until the frame is drawn, which takes no time from the next one then.
    void finish() { window_.finish(); }

protected:
    void waitForEvents(double seconds) override;

private:
    GlWindow window_;
    MemoryStage stage_;
    MemoryRuntime runtime_;
    Lifetime life_;
};

}  // namespace platform

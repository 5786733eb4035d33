#pragma once

#include "platform/app/Application.h"
#include "platform/app/Runtime.h"

namespace platform {

/// The loop that all applications share: frames at the rate that was asked for, and no error that
/// ends it.
class FrameLoop : public Application {
public:
    MemoryRuntime& runtime() override = 0;
    int run(std::function<void(double seconds)> frame) override;
    void guard(const std::function<void()>& function) override;

protected:
    /// Sleeps until the player or the system does something, at most so long.
    virtual void waitForEvents(double seconds) = 0;

private:
    double period();
    void restUntilAfter(double frame);
};

}  // namespace platform

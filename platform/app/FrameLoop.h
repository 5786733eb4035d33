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

protected:
    /// Calls the function; what it throws goes to the handler for uncaught errors.
    void guard(const std::function<void()>& function);
    /// Sleeps until the player or the system does something, at most so long.
    virtual void waitForEvents(double seconds) = 0;

private:
    double period();
    void restUntilAfter(double frame);
};

}  // namespace platform

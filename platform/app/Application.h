#pragma once

#include <functional>
#include <memory>
#include <string>

namespace platform {

class NativeStage;
class MemoryRuntime;

struct WindowOptions {
    std::string title;
    int width = 1136;
    int height = 640;
    /// No window and no screen, but a real GL context: for tests, the driver and screenshots.
    bool offscreen = false;
};

/// The process as the system sees it: one window with a GL context and one loop of frames, which no
/// error ends.
class Application {
public:
    virtual ~Application() = default;

    virtual NativeStage& stage() = 0;
    virtual MemoryRuntime& runtime() = 0;

    /// Calls `frame` with the seconds that have passed since the last one, at the frame rate that
    /// was asked for, until the application ends. Errors thrown inside go to the handler for
    /// uncaught errors and the next frame comes.
    int run(std::function<void(double seconds)> frame);

    /// Calls the function; what it throws goes to the handler for uncaught errors, and nowhere
    /// else.
    void guard(const std::function<void()>& function);

    /// Reads what the player did since the last call and tells the stage; run() does it by itself.
    virtual void pollEvents() = 0;
    /// Shows what was drawn.
    virtual void present() = 0;

protected:
    /// Sleeps until the player or the system does something, at most so long.
    virtual void waitForEvents(double seconds) = 0;

private:
    double period();
    void restUntilAfter(double frame);
};

/// Throws an error with one clear sentence when there is no screen or no way to draw on it.
std::unique_ptr<Application> makeApplication(const WindowOptions& options);

}  // namespace platform

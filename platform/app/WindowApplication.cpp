#include <SDL.h>

#include "platform/app/Application.h"
#include "platform/app/GlWindow.h"
#include "platform/app/OffscreenApplication.h"
#include "platform/app/SdlStage.h"
#include "platform/app/SystemRuntime.h"

namespace platform {
namespace {

/// The application with a window on the player's screen.
class WindowApplication : public Application {
public:
    explicit WindowApplication(const WindowOptions& options)
        : window_(options), stage_(window_.handle()) {
        // SDL begins with the screen kept awake.
        runtime_.setKeepAwake(false);
    }

    SdlStage& stage() override { return stage_; }
    MemoryRuntime& runtime() override { return runtime_; }
    void present() override { window_.present(); }

    void pollEvents() override {
        SDL_Event event;
        while (!runtime_.exited && SDL_PollEvent(&event)) {
            guard([&] {
                if (stage_.handle(event)) runtime_.exit();
            });
        }
    }

protected:
    void waitForEvents(double seconds) override {
        SDL_WaitEventTimeout(nullptr, static_cast<int>(seconds * 1000) + 1);
    }

private:
    GlWindow window_;
    SdlStage stage_;
    SystemRuntime runtime_;
};

}  // namespace

std::unique_ptr<Application> makeApplication(const WindowOptions& options) {
    if (options.offscreen) {
        return std::make_unique<OffscreenApplication>(options.width, options.height);
    }
    return std::make_unique<WindowApplication>(options);
}

}  // namespace platform

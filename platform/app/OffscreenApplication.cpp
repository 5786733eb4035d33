#include "platform/app/OffscreenApplication.h"

#include <chrono>
#include <thread>

namespace platform {

OffscreenApplication::OffscreenApplication(int width, int height)
    : window_({.width = width, .height = height, .offscreen = true}), stage_(width, height) {
    constexpr int FIRST = 1000;  // the surface has its new size before anyone draws on it
    stage_.listen(
        StageEvent::RESIZED, life_, [this] { window_.replace(stage_.width(), stage_.height()); },
        FIRST);
}

void OffscreenApplication::waitForEvents(double seconds) {
    std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
}

}  // namespace platform

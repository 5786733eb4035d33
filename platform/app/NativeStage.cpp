#include "platform/app/NativeStage.h"

#include <algorithm>

namespace platform {

bool NativeStage::pressKey(Key key) {
    send(StageEvent::KEY_DOWN, key);
    if (key.defaultPrevented) return false;
    if (key.code == KeyCode::ESCAPE && isFullScreen()) setFullScreen(false);
    return key.code == KeyCode::BACK;
}

bool MemoryStage::setFullScreen(bool fullScreen) {
    if (fullScreen == fullScreen_) return true;
    fullScreen_ = fullScreen;
    if (fullScreen) windowed_ = {width_, height_};
    changeSize(fullScreen ? Size{SCREEN_WIDTH, SCREEN_HEIGHT} : windowed_);
    send(StageEvent::WINDOW_MODE_CHANGED);
    return true;
}

void MemoryStage::maximizeWindow() {
    resizeWindow(SCREEN_WIDTH, SCREEN_HEIGHT);
    maximized_ = true;
}

void MemoryStage::resizeWindow(int width, int height) {
    maximized_ = false;
    const Size size{std::clamp(width, 1, limit_.width), std::clamp(height, 1, limit_.height)};
    if (fullScreen_) {
        windowed_ = size;
    } else {
        changeSize(size);
    }
}

void MemoryStage::limitWindow(int width, int height) {
    limit_ = {std::max(width, 1), std::max(height, 1)};
    resizeWindow(fullScreen_ ? windowed_.width : width_, fullScreen_ ? windowed_.height : height_);
}

void MemoryStage::changeSize(Size size) {
    if (size.width == width_ && size.height == height_) return;
    width_ = size.width;
    height_ = size.height;
    send(StageEvent::RESIZED);
}

void MemoryStage::setActive(bool active) {
    if (active == active_) return;
    active_ = active;
    send(active ? StageEvent::ACTIVATED : StageEvent::DEACTIVATED);
}

}  // namespace platform

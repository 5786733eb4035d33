#pragma once

#include "platform/app/OffscreenApplication.h"

namespace test {

/// The application that all tests of a program share, since a GL context takes a while to make.
/// Each call gives it back as new: active, windowed, of this size, and without requests from
/// before.
inline platform::OffscreenApplication& offscreen(int width = 1136, int height = 640) {
    static platform::OffscreenApplication application(width, height);
    auto& stage = application.stage();
    stage.setFullScreen(false);
    stage.limitWindow(8192, 8192);
    stage.resizeWindow(width, height);
    stage.setActive(true);
    stage.stopTextInput();
    stage.setClipboard("");
    application.runtime() = {};
    return application;
}

}  // namespace test

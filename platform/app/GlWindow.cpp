#include "platform/app/GlWindow.h"

#include <SDL.h>

#include <stdexcept>
#include <utility>

#include "platform/app/Application.h"

namespace platform {
namespace {

void chooseDriver(bool offscreen) {
    if (offscreen) {
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
        // Ctrl+C ends a program that has no window to close.
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    } else if (!SDL_getenv("SDL_VIDEODRIVER")) {
        // Left alone, SDL would also take over a text console. Wayland complains by itself when
        // there is no place for its sockets.
        SDL_SetHint(SDL_HINT_VIDEODRIVER, SDL_getenv("XDG_RUNTIME_DIR") ? "x11,wayland" : "x11");
    }
}

void startVideo(bool offscreen) {
    chooseDriver(offscreen);
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0) return;
    throw std::runtime_error(
        offscreen ? "This machine can't draw without a screen: EGL is missing (libegl1, "
                    "libgl1-mesa-dri)."
                  : "There is no screen to open a window on: neither X11 nor Wayland answers.");
}

void chooseContext() {
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
}

}  // namespace

GlWindow::GlWindow(const WindowOptions& options) {
    startVideo(options.offscreen);
    try {
        open(options);
    } catch (...) {
        if (window_) SDL_DestroyWindow(window_);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw;
    }
}

void GlWindow::open(const WindowOptions& options) {
    const auto noDrawing = [] {
        return std::runtime_error(std::string("OpenGL ES 3 can't be used on this screen: ") +
                                  SDL_GetError() + ".");
    };
    chooseContext();
    window_ = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED,
                               SDL_WINDOWPOS_CENTERED, options.width, options.height,
                               SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!window_ || !SDL_GL_CreateContext(window_)) throw noDrawing();
    // Waiting for the screen keeps pictures whole; the frame rate is kept by the loop.
    SDL_GL_SetSwapInterval(options.offscreen ? 0 : 1);
}

GlWindow::~GlWindow() {
    // The current context, not the first one: the display may have replaced it since.
    if (SDL_GL_GetCurrentWindow() == window_) SDL_GL_DeleteContext(SDL_GL_GetCurrentContext());
    SDL_DestroyWindow(window_);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void GlWindow::present() { SDL_GL_SwapWindow(window_); }

void GlWindow::finish() {
    using Finish = void (*)();
    reinterpret_cast<Finish>(SDL_GL_GetProcAddress("glFinish"))();
}

void GlWindow::replace(int width, int height) {
    auto* next = SDL_CreateWindow("", 0, 0, width, height, SDL_WINDOW_OPENGL);
    if (!next) throw std::runtime_error(std::string("No surface of that size: ") + SDL_GetError());
    SDL_GL_MakeCurrent(next, SDL_GL_GetCurrentContext());
    SDL_DestroyWindow(std::exchange(window_, next));
}

}  // namespace platform

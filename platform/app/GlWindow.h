#pragma once

struct SDL_Window;

namespace platform {

struct WindowOptions;

/// A window with a GL ES 3 context that is current, or without a screen just the context.
/// The constructor throws one clear sentence when there is no screen or no way to draw on it.
class GlWindow {
public:
    explicit GlWindow(const WindowOptions& options);
    ~GlWindow();
    GlWindow(const GlWindow&) = delete;
    GlWindow& operator=(const GlWindow&) = delete;

    SDL_Window* handle() const { return window_; }
    void present();
    /// Waits until all is drawn.
    void finish();
    /// Gives an offscreen context another surface to draw on: its size can't change.
    void replace(int width, int height);

private:
    void open(const WindowOptions& options);

    SDL_Window* window_ = nullptr;
};

}  // namespace platform

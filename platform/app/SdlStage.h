#pragma once

#include <cstdint>

#include "platform/app/NativeStage.h"

struct SDL_MouseButtonEvent;
struct SDL_Rect;
struct SDL_Window;
union SDL_Event;

namespace platform {

/// The stage of a real window: it tells what SDL reports, in pixels.
class SdlStage : public NativeStage {
public:
    explicit SdlStage(SDL_Window* window);

    int width() const override { return seen_.width; }
    int height() const override { return seen_.height; }
    bool isActive() const override { return seen_.active; }
    bool isFullScreen() const override { return seen_.fullScreen; }
    bool setFullScreen(bool fullScreen) override;
    void resizeWindow(int width, int height) override;
    void limitWindow(int width, int height) override;
    void centreWindow() override;
    bool isMaximized() const override { return window_.maximized; }
    void maximizeWindow() override;
    int screenWidth() const override;
    int screenHeight() const override;
    void startTextInput(int x, int y, int width, int height) override;
    void stopTextInput() override;
    bool takesText() const override;
    std::string clipboard() const override;
    void setClipboard(const std::string& text) override;

    /// Tells the listeners. True when the system's own answer to the event is wanted: a close
    /// request or a back key that nobody kept to themselves.
    bool handle(const SDL_Event& event);

private:
    struct State {
        int width = 0;
        int height = 0;
        bool active = true;
        bool fullScreen = false;
    };

    /// The window when it doesn't fill the screen, in units of the system.
    struct Window {
        int width = 0;
        int height = 0;
        bool maximized = false;
    };

    static constexpr int NO_LIMIT = 16384;

    State look() const;
    void noteWindow();
    /// Systems don't bring every window back as it was.
    void restoreWindow();
    void sizeWindow(int width, int height);
    void limitWindow();
    /// The part of the screen that the inside of a window may cover, in units of the system.
    SDL_Rect room() const;
    void tellChanges();
    void liftPointer();
    void press(const SDL_MouseButtonEvent& button);
    void release(const SDL_MouseButtonEvent& button);
    Pointer pointerAt(int x, int y) const;
    double pixelsPerUnit() const;

    SDL_Window* handle_;
    int largestWidth_ = NO_LIMIT;
    int largestHeight_ = NO_LIMIT;
    State seen_;
    Window window_;
    Pointer pointer_;
    std::uint64_t restsUntil_ = 0;  // milliseconds; what the pointer does before isn't told
};

}  // namespace platform

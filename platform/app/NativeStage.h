#pragma once

#include <string>

#include "platform/events/EventDispatcher.h"

namespace platform {

/// A key that went down or up. `code` is the character's capital letter or digit, or one of
/// KeyCode.
struct Key {
    int code = 0;
    bool repeated = false;
    bool shift = false;
    bool control = false;
    /// A listener sets it to keep the system from doing what it does with this key: the back key
    /// closes the application, Escape leaves the full screen.
    bool defaultPrevented = false;
};

namespace KeyCode {
inline constexpr int OTHER = 0;  // signs and keys that only type, or do nothing here
inline constexpr int BACKSPACE = 8;
inline constexpr int TAB = 9;
inline constexpr int RETURN = 13;
inline constexpr int ESCAPE = 27;
inline constexpr int SPACE = 32;
inline constexpr int END = 35;
inline constexpr int HOME = 36;
inline constexpr int LEFT = 37;
inline constexpr int UP = 38;
inline constexpr int RIGHT = 39;
inline constexpr int DOWN = 40;
inline constexpr int DELETE = 46;
inline constexpr int BACK = 0x01000016;  // the back key of a device
}  // namespace KeyCode

/// A pointer event in window pixels. On a touch screen, and for the client's rules also with a
/// mouse, the pointer is a finger.
struct Pointer {
    double x = 0;
    double y = 0;
    bool pressed = false;
    /// A listener sets it to keep what is on the display from being touched.
    bool defaultPrevented = false;
};

struct Wheel {
    double x = 0;
    double y = 0;
    double delta = 0;  // positive away from the player
};

struct TypedText {
    std::string text;
};

/// What the window tells. ACTIVATED and DEACTIVATED are about being seen: the window was restored,
/// or minimised or hidden. Losing the keyboard is neither.
namespace StageEvent {
inline constexpr Event<> RESIZED{"resize"};
/// The system has lost what the window showed and wants it drawn again.
inline constexpr Event<> EXPOSED{"exposed"};
inline constexpr Event<> ACTIVATED{"activate"};
inline constexpr Event<> DEACTIVATED{"deactivate"};
/// The player closes the window: the last moment to keep something, the application ends after it.
inline constexpr Event<> CLOSE_REQUESTED{"close"};
inline constexpr Event<> WINDOW_MODE_CHANGED{"windowMode"};
inline constexpr Event<Key> KEY_DOWN{"keyDown"};
inline constexpr Event<Key> KEY_UP{"keyUp"};
inline constexpr Event<TypedText> TEXT_TYPED{"text"};
inline constexpr Event<Pointer> POINTER_DOWN{"mouseDown"};
inline constexpr Event<Pointer> POINTER_MOVED{"mouseMove"};
inline constexpr Event<Pointer> POINTER_UP{"mouseUp"};
inline constexpr Event<Pointer> RIGHT_CLICK{"rightClick"};
inline constexpr Event<Wheel> WHEEL{"mouseWheel"};
}  // namespace StageEvent

/// The window, or the screen of a device: its size, its mode and everything that the player does to
/// it. Its events come before those of the display tree.
class NativeStage : public EventDispatcher {
public:
    virtual ~NativeStage() = default;

    virtual int width() const = 0;  // in pixels
    virtual int height() const = 0;

    virtual bool isActive() const = 0;

    virtual bool isFullScreen() const = 0;
    /// False when the system refuses.
    virtual bool setFullScreen(bool fullScreen) = 0;
    /// No larger than the screen allows.
    virtual void resizeWindow(int width, int height) = 0;
    virtual void limitWindow(int width, int height) = 0;
    virtual void centreWindow() = 0;
    /// Also while the window fills the screen, which it leaves as it was before.
    virtual bool isMaximized() const = 0;
    virtual void maximizeWindow() = 0;
    /// The part of the screen that windows may cover.
    virtual int screenWidth() const = 0;
    virtual int screenHeight() const = 0;

    /// Keyboards of devices, and input methods, appear only while a text is edited at this place.
    virtual void startTextInput(int x, int y, int width, int height) = 0;
    virtual void stopTextInput() = 0;
    /// Whether a field waits for text; without one a real window tells of keys alone.
    virtual bool takesText() const = 0;
    virtual std::string clipboard() const = 0;
    virtual void setClipboard(const std::string& text) = 0;

    /// Tells the listeners of the key, and does what the system does with it unless one of them
    /// prevents that. True when the application is to end.
    bool pressKey(Key key);
};

/// A stage without a window: a test or the driver sets its size and plays the player.
class MemoryStage : public NativeStage {
public:
    explicit MemoryStage(int width = 1136, int height = 640) : width_(width), height_(height) {}

    int width() const override { return width_; }
    int height() const override { return height_; }
    bool isActive() const override { return active_; }
    bool isFullScreen() const override { return fullScreen_; }
    bool setFullScreen(bool fullScreen) override;
    void resizeWindow(int width, int height) override;
    void limitWindow(int width, int height) override;
    void centreWindow() override {}
    bool isMaximized() const override { return maximized_; }
    void maximizeWindow() override;
    int screenWidth() const override { return SCREEN_WIDTH; }
    int screenHeight() const override { return SCREEN_HEIGHT; }
    void startTextInput(int, int, int, int) override { takesText_ = true; }
    void stopTextInput() override { takesText_ = false; }
    bool takesText() const override { return takesText_; }
    std::string clipboard() const override { return clipboard_; }
    void setClipboard(const std::string& text) override { clipboard_ = text; }

    /// Minimises or restores the window that isn't there.
    void setActive(bool active);

private:
    static constexpr int SCREEN_WIDTH = 1920;
    static constexpr int SCREEN_HEIGHT = 1080;
    struct Size {
        int width;
        int height;
    };

    void changeSize(Size size);

    int width_;
    int height_;
    Size limit_{SCREEN_WIDTH, SCREEN_HEIGHT};
    Size windowed_{};  // to come back to from the full screen
    bool active_ = true;
    bool fullScreen_ = false;
    bool maximized_ = false;
    bool takesText_ = false;
    std::string clipboard_;
};

}  // namespace platform

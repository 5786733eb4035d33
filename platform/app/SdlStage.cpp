#include "platform/app/SdlStage.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <memory>
#include <utility>

namespace platform {
namespace {

constexpr std::pair<SDL_Keycode, int> NAMED_KEYS[] = {
    {SDLK_BACKSPACE, KeyCode::BACKSPACE},
    {SDLK_TAB, KeyCode::TAB},
    {SDLK_RETURN, KeyCode::RETURN},
    {SDLK_KP_ENTER, KeyCode::RETURN},
    {SDLK_ESCAPE, KeyCode::ESCAPE},
    {SDLK_SPACE, KeyCode::SPACE},
    {SDLK_END, KeyCode::END},
    {SDLK_HOME, KeyCode::HOME},
    {SDLK_LEFT, KeyCode::LEFT},
    {SDLK_UP, KeyCode::UP},
    {SDLK_RIGHT, KeyCode::RIGHT},
    {SDLK_DOWN, KeyCode::DOWN},
    {SDLK_DELETE, KeyCode::DELETE},
    {SDLK_AC_BACK, KeyCode::BACK},
};

int codeOf(const SDL_Keysym& key) {
    for (const auto& [named, code] : NAMED_KEYS) {
        if (key.sym == named) return code;
    }
    if (key.sym >= 'a' && key.sym <= 'z') return key.sym - 'a' + 'A';
    if (key.sym >= '0' && key.sym <= '9') return key.sym;
    // Other scripts and layouts: the letter or digit that stands there on a Latin keyboard.
    const auto place = key.scancode;
    if (place >= SDL_SCANCODE_A && place <= SDL_SCANCODE_Z) return place - SDL_SCANCODE_A + 'A';
    if (place >= SDL_SCANCODE_1 && place <= SDL_SCANCODE_9) return place - SDL_SCANCODE_1 + '1';
    if (place == SDL_SCANCODE_0) return '0';
    return KeyCode::OTHER;
}

/// The key as the client names it, whatever the keyboard's layout.
Key readKey(const SDL_KeyboardEvent& event) {
    return {.code = codeOf(event.keysym),
            .repeated = event.repeat != 0,
            .shift = (event.keysym.mod & KMOD_SHIFT) != 0,
            .control = (event.keysym.mod & KMOD_CTRL) != 0};
}

}  // namespace

SdlStage::SdlStage(SDL_Window* window) : handle_(window), seen_(look()) {
    // SDL begins with it switched on.
    SDL_StopTextInput();
    noteWindow();
}

SdlStage::State SdlStage::look() const {
    const auto flags = SDL_GetWindowFlags(handle_);
    State now;
    SDL_GL_GetDrawableSize(handle_, &now.width, &now.height);
    now.active = !(flags & (SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED));
    now.fullScreen = flags & SDL_WINDOW_FULLSCREEN;
    return now;
}

void SdlStage::tellChanges() {
    const State before = seen_;
    seen_ = look();
    const State now = seen_;
    if (now.width != before.width || now.height != before.height) send(StageEvent::RESIZED);
    if (!now.fullScreen) before.fullScreen ? restoreWindow() : noteWindow();
    if (now.fullScreen != before.fullScreen) send(StageEvent::WINDOW_MODE_CHANGED);
    if (now.active == before.active) return;
    if (!now.active) liftPointer();
    send(now.active ? StageEvent::ACTIVATED : StageEvent::DEACTIVATED);
}

/// A finger that is down when the player goes elsewhere never comes up here. It leaves the window
/// first, so that nothing is dropped where it was. The mouse often still moves here, and what it
/// held looks for its place in the next frame.
void SdlStage::liftPointer() {
    constexpr std::uint64_t SOME_FRAMES = 100;
    if (!pointer_.pressed) return;
    restsUntil_ = SDL_GetTicks64() + SOME_FRAMES;
    pointer_.y = -seen_.height;
    send(StageEvent::POINTER_MOVED, Pointer(pointer_));
    pointer_.pressed = false;
    send(StageEvent::POINTER_UP, Pointer(pointer_));
}

void SdlStage::noteWindow() {
    window_.maximized = SDL_GetWindowFlags(handle_) & SDL_WINDOW_MAXIMIZED;
    SDL_Rect screen{};
    SDL_GetDisplayBounds(std::max(0, SDL_GetWindowDisplayIndex(handle_)), &screen);
    int width = 0, height = 0;
    SDL_GetWindowSize(handle_, &width, &height);
    // On its way back from the full screen it is still as large as that.
    if (window_.maximized || (width >= screen.w && height >= screen.h)) return;
    window_.width = width;
    window_.height = height;
}

void SdlStage::restoreWindow() {
    if (window_.width > 0) sizeWindow(window_.width, window_.height);
    centreWindow();
    if (window_.maximized) SDL_MaximizeWindow(handle_);
}

bool SdlStage::setFullScreen(bool fullScreen) {
    // The limit holds for the full screen too.
    if (fullScreen) SDL_SetWindowMaximumSize(handle_, NO_LIMIT, NO_LIMIT);
    const auto mode = fullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0;
    const bool accepted = SDL_SetWindowFullscreen(handle_, mode) == 0;
    if (!look().fullScreen) limitWindow();
    tellChanges();
    return accepted;
}

void SdlStage::resizeWindow(int width, int height) {
    const double pixels = pixelsPerUnit();
    const Window wanted{static_cast<int>(std::lround(width / pixels)),
                        static_cast<int>(std::lround(height / pixels))};
    if (seen_.fullScreen) {
        window_ = wanted;
        return;
    }
    sizeWindow(wanted.width, wanted.height);
    tellChanges();
}

/// The screen may be another one than that for which the window was so large.
void SdlStage::sizeWindow(int width, int height) {
    const SDL_Rect free = room();
    SDL_SetWindowSize(handle_, std::min(width, free.w), std::min(height, free.h));
}

SDL_Rect SdlStage::room() const {
    SDL_PumpEvents();  // by which the system tells of its borders
    SDL_Rect screen{};
    SDL_GetDisplayUsableBounds(std::max(0, SDL_GetWindowDisplayIndex(handle_)), &screen);
    int top = 0, left = 0, bottom = 0, right = 0;
    SDL_GetWindowBordersSize(handle_, &top, &left, &bottom, &right);
    return {screen.x + left, screen.y + top, screen.w - left - right, screen.h - top - bottom};
}

void SdlStage::limitWindow(int width, int height) {
    const double pixels = pixelsPerUnit();
    largestWidth_ = std::lround(width / pixels);
    largestHeight_ = std::lround(height / pixels);
    if (!seen_.fullScreen) limitWindow();
    tellChanges();
}

void SdlStage::limitWindow() { SDL_SetWindowMaximumSize(handle_, largestWidth_, largestHeight_); }

void SdlStage::centreWindow() {
    const SDL_Rect free = room();
    int width = 0, height = 0;
    SDL_GetWindowSize(handle_, &width, &height);
    SDL_SetWindowPosition(handle_, free.x + (free.w - width) / 2, free.y + (free.h - height) / 2);
}

void SdlStage::maximizeWindow() {
    if (seen_.fullScreen) {
        window_.maximized = true;
    } else {
        SDL_MaximizeWindow(handle_);
    }
}

int SdlStage::screenWidth() const {
    SDL_Rect screen{};
    SDL_GetDisplayUsableBounds(std::max(0, SDL_GetWindowDisplayIndex(handle_)), &screen);
    return std::lround(screen.w * pixelsPerUnit());
}

int SdlStage::screenHeight() const {
    SDL_Rect screen{};
    SDL_GetDisplayUsableBounds(std::max(0, SDL_GetWindowDisplayIndex(handle_)), &screen);
    return std::lround(screen.h * pixelsPerUnit());
}

double SdlStage::pixelsPerUnit() const {
    int units = 0;
    SDL_GetWindowSize(handle_, &units, nullptr);
    return units > 0 && seen_.width > 0 ? static_cast<double>(seen_.width) / units : 1;
}

void SdlStage::startTextInput(int x, int y, int width, int height) {
    const double pixels = pixelsPerUnit();
    const auto units = [pixels](int length) { return static_cast<int>(length / pixels); };
    const SDL_Rect place{units(x), units(y), units(width), units(height)};
    SDL_SetTextInputRect(&place);
    SDL_StartTextInput();
}

void SdlStage::stopTextInput() { SDL_StopTextInput(); }

bool SdlStage::takesText() const { return SDL_IsTextInputActive(); }

std::string SdlStage::clipboard() const {
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void SdlStage::setClipboard(const std::string& text) { SDL_SetClipboardText(text.c_str()); }

bool SdlStage::handle(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT:
            send(StageEvent::CLOSE_REQUESTED);
            return true;
        case SDL_WINDOWEVENT:
            tellChanges();
            if (event.window.event == SDL_WINDOWEVENT_EXPOSED) send(StageEvent::EXPOSED);
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) liftPointer();
            break;
        case SDL_KEYDOWN:
            return pressKey(readKey(event.key));
        case SDL_KEYUP:
            send(StageEvent::KEY_UP, readKey(event.key));
            break;
        case SDL_TEXTINPUT:
            send(StageEvent::TEXT_TYPED, {event.text.text});
            break;
        case SDL_MOUSEBUTTONDOWN:
            press(event.button);
            break;
        case SDL_MOUSEBUTTONUP:
            release(event.button);
            break;
        case SDL_MOUSEMOTION:
            if (SDL_GetTicks64() < restsUntil_) break;
            pointer_ = pointerAt(event.motion.x, event.motion.y);
            send(StageEvent::POINTER_MOVED, Pointer(pointer_));
            break;
        case SDL_MOUSEWHEEL: {
            const auto& wheel = event.wheel;
            const double turned = wheel.direction == SDL_MOUSEWHEEL_FLIPPED ? -1 : 1;
            const Pointer place = pointerAt(wheel.mouseX, wheel.mouseY);
            if (wheel.preciseY != 0) {
                send(StageEvent::WHEEL, {place.x, place.y, turned * wheel.preciseY});
            }
            break;
        }
    }
    return false;
}

void SdlStage::press(const SDL_MouseButtonEvent& button) {
    if (button.button != SDL_BUTTON_LEFT) return;
    pointer_ = pointerAt(button.x, button.y);
    pointer_.pressed = true;
    send(StageEvent::POINTER_DOWN, Pointer(pointer_));
}

void SdlStage::release(const SDL_MouseButtonEvent& button) {
    const Pointer place = pointerAt(button.x, button.y);
    if (button.button == SDL_BUTTON_RIGHT) send(StageEvent::RIGHT_CLICK, Pointer(place));
    if (button.button != SDL_BUTTON_LEFT || !pointer_.pressed) return;
    pointer_ = place;
    pointer_.pressed = false;
    send(StageEvent::POINTER_UP, Pointer(pointer_));
}

Pointer SdlStage::pointerAt(int x, int y) const {
    const double pixels = pixelsPerUnit();
    return {x * pixels, y * pixels, pointer_.pressed};
}

}  // namespace platform

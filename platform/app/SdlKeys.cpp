#include "platform/app/SdlKeys.h"

#include <SDL.h>

#include <utility>

#include "platform/app/NativeStage.h"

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

}  // namespace

Key readKey(const SDL_KeyboardEvent& event) {
    return {.code = codeOf(event.keysym),
            .repeated = event.repeat != 0,
            .shift = (event.keysym.mod & KMOD_SHIFT) != 0,
            .control = (event.keysym.mod & KMOD_CTRL) != 0};
}

}  // namespace platform

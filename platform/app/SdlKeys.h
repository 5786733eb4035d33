#pragma once

struct SDL_KeyboardEvent;

namespace platform {

struct Key;

/// The key as the client names it, whatever the keyboard's layout.
Key readKey(const SDL_KeyboardEvent& event);

}  // namespace platform

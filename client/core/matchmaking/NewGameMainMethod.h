#pragma once

/// Against whom the player wants to play.
namespace quill::NewGameMainMethod {

inline constexpr const char* REAL_TIME = "realtime2";  // another player
inline constexpr const char* SINGLE_PLAYER = "singlePlayer";

}  // namespace quill::NewGameMainMethod

#pragma once

/// Against whom the player wants to play.
namespace client::NewGameMainMethod {

inline constexpr const char* REAL_TIME = "realtime2";  // another player
inline constexpr const char* SINGLE_PLAYER = "singlePlayer";

}  // namespace client::NewGameMainMethod

#pragma once

/// How far a match has come.
namespace quill::MatchState {

inline constexpr const char* CREATING = "creating";
inline constexpr const char* MULLIGAN = "mulligan";  // the players pick their starting hands
inline constexpr const char* STARTING = "starting";  // the starting hand is still to be shown
inline constexpr const char* MAIN = "main";
inline constexpr const char* FINISHED = "finished";

}  // namespace quill::MatchState

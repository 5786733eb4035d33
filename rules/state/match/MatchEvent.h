#pragma once

#include "platform/data/JsonFwd.h"
#include "platform/events/Event.h"

namespace quill {

namespace MatchEvent {
/// The player leaves the match for the start screen.
inline constexpr platform::Event<> EXIT{"MatchEvent.EXIT"};
/// The board is as it should be.
inline constexpr platform::Event<> MATCH_UPDATED{"MatchEvent.CURRENT_MATCH_UPDATED"};
/// What was under way belongs to another match.
inline constexpr platform::Event<> RESET{"MatchEvent.RESET"};
inline constexpr platform::Event<> EXIT_GAME_MODE{"MatchEvent.EXIT_GAME_MODE"};
inline constexpr platform::Event<> NEW_MATCH_LOADED{"MatchEvent.NEW_MATCH_LOADED"};
inline constexpr platform::Event<> MATCH_LIST_LOADED{"MatchEvent.MATCH_LIST_LOADED"};
inline constexpr platform::Event<> FORCE_EXIT{"MatchEvent.FORCE_EXIT"};
inline constexpr platform::Event<> LOADING_UPDATE{"MatchEvent.LOADING_UPDATE"};
// Nobody listens to these at present.
/// The player is about to leave a match that is over.
inline constexpr platform::Event<> EXITING{"exitingMatch"};
/// Nor does anybody send it.
inline constexpr platform::Event<> GAME_DISPLAY_READY{"MatchEvent.GAME_DISPLAY_READY"};
}  // namespace MatchEvent

/// What happened before in a turn that is under way.
inline constexpr platform::Event<json::object> LOAD_SUPPORT_CONTEXT{"loadSupportContext"};

}  // namespace quill

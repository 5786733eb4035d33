#pragma once

#include "platform/data/JsonFwd.h"
#include "platform/events/Event.h"

/// How the starting hands are chosen.
namespace quill::StartingPicksEvent {

/// The picks are to be shown.
inline constexpr platform::Event<> READY{"enteredGameStartingPicksReady"};
/// They are over already.
inline constexpr platform::Event<> HIDE{"hideStartingPicks"};
/// The server has taken what the player here chose; its answer.
inline constexpr platform::Event<json::object> OWN_RECEIVED{"ownPicksReceived"};
inline constexpr platform::Event<> OPPONENT_RECEIVED{"opponentStartingPick"};

}  // namespace quill::StartingPicksEvent

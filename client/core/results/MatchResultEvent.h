#pragma once

#include "platform/data/JsonFwd.h"
#include "platform/events/Event.h"

/// What the server says of a match that is over.
namespace quill::MatchResultEvent {

/// The whole answer, for all who keep something of it: level, rank, completed scenarios.
inline constexpr platform::Event<json::object> REDEEMED{"redeemMatchResult"};
/// The ranked part of it, if any.
inline constexpr platform::Event<json::object> RANKED_DATA{"rankedDataReceived"};
/// The whole answer is to be shown.
inline constexpr platform::Event<json::object> SHOW{"expPopup"};
/// Everything about the match was shown: the player can leave it.
inline constexpr platform::Event<> SHOWN{"matchResultShown"};

}  // namespace quill::MatchResultEvent

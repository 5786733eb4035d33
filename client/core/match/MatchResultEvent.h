#pragma once

#include "platform/events/Event.h"
#include "wire/messages/Match.h"

/// What the server says of a match that is over.
namespace quill::MatchResultEvent {

/// The whole answer, for all who keep something of it: level, rank, completed scenarios.
inline constexpr platform::Event<wire::MatchRedeemed> REDEEMED{"redeemMatchResult"};
/// The ranked part of it, if any.
inline constexpr platform::Event<wire::RankedResults> RANKED_DATA{"rankedDataReceived"};
/// The whole answer is to be shown.
inline constexpr platform::Event<wire::MatchRedeemed> SHOW{"expPopup"};
/// Everything about the match was shown: the player can leave it.
inline constexpr platform::Event<> SHOWN{"matchResultShown"};

}  // namespace quill::MatchResultEvent

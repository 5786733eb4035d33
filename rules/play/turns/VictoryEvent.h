#pragma once

#include "platform/events/Event.h"

namespace quill::VictoryEvent {

/// Whether the player may act, or who has won, may have changed.
inline constexpr platform::Event<> UPDATE{"VictoryEvent.UPDATE"};
/// The match is over: once for each match.
inline constexpr platform::Event<> FINALIZED{"VictoryEvent.FINALIZED"};
/// The server may be asked for the result: again with every later news, in case that it was lost.
inline constexpr platform::Event<> REDEEM{"VictoryEvent.REDEEM"};

}  // namespace quill::VictoryEvent

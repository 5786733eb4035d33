#pragma once

#include "platform/events/Event.h"

/// What happens to a live match.
namespace quill::RealtimeEvent {

/// The match is to be loaded anew from the server.
inline constexpr platform::Event<> RESYNC{"RealtimeEvent.RESYNC"};
inline constexpr platform::Event<> RESYNC_COMPLETE{"RealtimeEvent.RESYNC_COMPLETE"};
/// The time of the turn is over.
inline constexpr platform::Event<> TIME_EXPIRED{"RealtimeEvent.TIME_EXPIRED"};
/// The player's place in the queue for a match has changed.
inline constexpr platform::Event<> QUEUE_UPDATE{"RealtimeEvent.QUEUE_UPDATE"};
/// This client is ready to play.
inline constexpr platform::Event<> IS_READY{"RealtimeEvent.IS_READY"};
/// Somebody has given up, and it was shown.
inline constexpr platform::Event<> SURRENDER_DISPLAY_COMPLETE{
    "RealtimeEvent.SURRENDER_DISPLAY_COMPLETE"};
/// Which match is being brought to the screen has changed.
inline constexpr platform::Event<> SHOW_IN_PROGRESS{"realtimeShowInProgressUpdate"};
/// The clock of the turn is to be shown, or shows another second; whether time is left.
inline constexpr platform::Event<bool> CLOCK{"realtimeTurnClock"};

}  // namespace quill::RealtimeEvent

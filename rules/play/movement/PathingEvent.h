#pragma once

#include "platform/events/Event.h"
#include "rules/state/pieces/Piece.h"

namespace quill::PathingEvent {

inline constexpr platform::Event<Piece> SHOW_MOVE_PATHS{"PathingEvent.SHOW_MOVE_PATHS"};
inline constexpr platform::Event<> HIDE_MOVE_PATHS{"PathingEvent.HIDE_MOVE_PATHS"};
/// A piece has moved: what is shown is to be worked out anew.
inline constexpr platform::Event<> UPDATE_MOVE_PATHS{"PathingEvent.UPDATE_MOVE_PATHS"};

}  // namespace quill::PathingEvent

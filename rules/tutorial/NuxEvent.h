#pragma once

#include <string>

#include "platform/events/Event.h"
#include "rules/pieces/Piece.h"

namespace quill::NuxEvent {

// What the tutorial waits for.
inline constexpr platform::Event<> ATTACKED{"NuxEvent.ATTACKED"};
inline constexpr platform::Event<> CARD_PLAYED{"NuxEvent.CARD_PLAYED"};
inline constexpr platform::Event<> UNIT_MOVED{"NuxEvent.UNIT_MOVED"};         // by the player here
inline constexpr platform::Event<> ANY_UNIT_MOVED{"NuxMoveUnit.UNIT_MOVED"};  // by anybody
inline constexpr platform::Event<Piece> UNIT_PLACED{"NuxEvent.UNIT_PLACED"};
inline constexpr platform::Event<> NUX_ACTION_FORBID{"NuxEvent.NUX_ACTION_FORBID"};
/// What the player may do now, as far as the lesson is concerned, has changed.
inline constexpr platform::Event<> UPDATE{"NuxEvent.UPDATE"};
inline constexpr platform::Event<> EVENT_COMPLETE{"NuxEvent.EVENT_COMPLETE"};
// What it says.
inline constexpr platform::Event<std::string> DYNAMIC_MESSAGE{"nuxDynamicMessage"};
inline constexpr platform::Event<> NUX_DIALOG_REMOVED{"NuxEvent.NUX_DIALOG_REMOVED"};
inline constexpr platform::Event<> SPELL_HUD_SHOW_FIRST_PLAY{"NuxEvent.SPELL_HUD_SHOW_FIRST_PLAY"};

}  // namespace quill::NuxEvent

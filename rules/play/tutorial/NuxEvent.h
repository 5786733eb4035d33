#pragma once

#include <string>

#include "platform/events/Event.h"
#include "rules/state/pieces/Piece.h"

namespace quill::NuxEvent {

// What the tutorial waits for in a match.
/// Those among which the player may choose.
inline constexpr platform::Event<> FIRST_CARDS_SHOWN{"nuxMulliganView"};
inline constexpr platform::Event<> ATTACKED{"NuxEvent.ATTACKED"};
inline constexpr platform::Event<> CARD_PLAYED{"NuxEvent.CARD_PLAYED"};
inline constexpr platform::Event<> UNIT_MOVED{"NuxEvent.UNIT_MOVED"};         // by the player here
inline constexpr platform::Event<> ANY_UNIT_MOVED{"NuxMoveUnit.UNIT_MOVED"};  // by anybody
inline constexpr platform::Event<Piece> UNIT_PLACED{"NuxEvent.UNIT_PLACED"};
inline constexpr platform::Event<> NUX_ACTION_FORBID{"NuxEvent.NUX_ACTION_FORBID"};
/// The player's purse has been filled, or the hand lies still: a moment to speak of gold.
inline constexpr platform::Event<> GOLD_RESET_DISPLAY{"NuxEvent.GOLD_RESET_DISPLAY"};
/// The hand lies still and could be played.
inline constexpr platform::Event<> SHOW_FIRST_PLAY{"NuxEvent.SHOW_FIRST_PLAY"};
/// Asks the hand to tell so.
inline constexpr platform::Event<> SPELL_HUD_SHOW_FIRST_PLAY{"NuxEvent.SPELL_HUD_SHOW_FIRST_PLAY"};
/// Nothing moves, and the player could end the turn.
inline constexpr platform::Event<> SUBMIT_POPUP{"NuxEvent.SUBMIT_POPUP"};
/// The player has done nothing for a while.
inline constexpr platform::Event<> IDLE{"NuxEvent.IDLE"};
/// What the player may do now, as far as the lesson is concerned, has changed.
inline constexpr platform::Event<> UPDATE{"NuxEvent.UPDATE"};

// What it says.
inline constexpr platform::Event<> UNIT_CAN_MOVE{"NuxEvent.UNIT_SELECTED"};
inline constexpr platform::Event<> SECOND_TURN_INTRO_COMPLETE{"nuxSecondTurnIntroComplete"};
inline constexpr platform::Event<std::string> DYNAMIC_MESSAGE{"nuxDynamicMessage"};
inline constexpr platform::Event<> NUX_DIALOG_REMOVED{"NuxEvent.NUX_DIALOG_REMOVED"};
inline constexpr platform::Event<> EVENT_COMPLETE{"NuxEvent.EVENT_COMPLETE"};

// What it waits for around matches. A new player has an account:
inline constexpr platform::Event<> START_FIRST_MATCH{"NuxEvent.FIRST_GAME"};
// The start screen has darkened all but the button that is meant.
inline constexpr platform::Event<> SHOW_PACKS{"showPacksTutorial"};
inline constexpr platform::Event<> SHOW_QUESTS{"showQuestsTutorial"};
inline constexpr platform::Event<> SHOW_PRACTICE{"showPractice"};
inline constexpr platform::Event<> SHOW_MY_CARDS{"showPromptMyCards"};
/// The quest log has drawn itself.
inline constexpr platform::Event<> QUESTS_DRAWN{"questScreenDrawn"};
/// The first pack is open, and the way back is free.
inline constexpr platform::Event<> SHOW_BACK_BUTTON{"nuxShowBackButton"};

}  // namespace quill::NuxEvent

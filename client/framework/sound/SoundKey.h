/*
 * Names sounds as text constants that go into the name of a SoundRequest, by which SoundLoader
 * finds them. A constant says nothing of how its sound is played: whether it counts as music,
 * loops or fades in is up to the request. They are inline, so all sources that include them share
 * one definition.
 */
#pragma once

namespace quill {

/// The sounds of the interface and of the board, by what they stand for. Pieces, cards and effects
/// have theirs in the packaged tables.
namespace SoundKey {
inline constexpr const char* UI_BUTTON = "ui_confirm_2";
inline constexpr const char* UI_NAVIGATE = "click_in";
inline constexpr const char* BACK = "click_out";
inline constexpr const char* DEAD_BUTTON = "click_dead";
inline constexpr const char* UI_BATTLE = "ui_battle";
inline constexpr const char* CLICK_SPLASH = "ui_splash";
inline constexpr const char* UI_SUBMIT_TURN = "ui_player_turn_end";
inline constexpr const char* END_TURN_PING = "ui_player_turn";
inline constexpr const char* CLICK_CARD_REVERSE = "reverse_card_click";
// The same name as footstep 2, so another sound under that name changes both.
inline constexpr const char* NUX_CONTINUE = "unit_move_2";
inline constexpr const char* CARD_HOLD = "card_hold";
inline constexpr const char* CARD_REMOVE = "card_to_deck";
inline constexpr const char* BUILDING_PLACED = "building_place";
// Incomplete by itself: with the number 3 it gives unit_move_3.
inline constexpr const char* FOOTSTEP = "unit_move_";  // and a number from 1 to 8
inline constexpr const char* GAIN_GOLD_TICK = "gain_gold_tick";
inline constexpr const char* GAIN_GOLD_END = "gain_gold_end";
// Shared with footstep 7 in the same way.
inline constexpr const char* SELECT_UNIT = "unit_move_7";
inline constexpr const char* MULLIGAN_CARDS_ENTER = "Card_Deal";
inline constexpr const char* MULLIGAN_REPLACE = "Card_Reject";
inline constexpr const char* MULLIGAN_REPLACEMENT_IN = "Card_Replace";
inline constexpr const char* VICTORY = "victory";
inline constexpr const char* BUY_ITEM = "buy_item";
inline constexpr const char* NOTIFICATION = "cardsNotify";
// The start of the name doesn't make it music; isMusic in the request does, and that also chooses
// the master volume.
inline constexpr const char* RANK_UP = "music_new_cards";
// SoundSystem plays it each time the stage is activated.
inline constexpr const char* BLANK = "blank";
inline constexpr const char* TICK = "timer";
inline constexpr const char* GAIN_STAR = "gain_star";
inline constexpr const char* GAIN_RANK = "gain_rank";
inline constexpr const char* WINDOW_APPEAR = "window_appear";
inline constexpr const char* STAR_DISAPPEAR = "star_disappear";
inline constexpr const char* PACK_OPEN = "pack_click_and_fly";
inline constexpr const char* PACK_OPEN_2 = "stripe_and_open_pack";
inline constexpr const char* PACK_OVERVIEW = "present_deck";
inline constexpr const char* PACK_FADE_OUT = "open_pack_end";
inline constexpr const char* PRESENT = "get_cards_3";
inline constexpr const char* RARE_CARDS = "Card_Open_Rare";
// Constant and name may use different words for the same thing, as here, so search for both.
inline constexpr const char* FABLED_CARDS = "Card_Open_Epic";
inline constexpr const char* LEGENDARY_CARDS = "Card_Open_Legendary";
inline constexpr const char* RAINBOW_CARDS = "Card_Open_Rainbow";
inline constexpr const char* CHAT_RECEIVE = "chat_receive";
inline constexpr const char* CHAT_SEND = "chat_send";
}  // namespace SoundKey

}  // namespace quill

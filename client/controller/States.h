/*
 * Gives the states their texts, which are compared and looked up by content, so two states must
 * not share one.
 */
#pragma once

namespace quill::States {

// The text counts at run time, not the constant's name: this one reads "logged_out".
inline constexpr const char* SPLASH_SCREEN = "logged_out";
inline constexpr const char* START_SCREEN = "start_screen";
inline constexpr const char* GAME = "game";
inline constexpr const char* STORE_MAIN = "store_main";
inline constexpr const char* MY_CARDS = "my_cards";
inline constexpr const char* DRAFT_MAIN = "draft_main";
inline constexpr const char* LOGIN_SCREEN = "login_screen";
inline constexpr const char* ACCOUNT_EMAIL_SCREEN = "new_account_screen";
inline constexpr const char* PASSWORD_SCREEN = "password_screen";
inline constexpr const char* ACCOUNT_MANAGEMENT = "account_management";
inline constexpr const char* OPEN_PACKS = "open_packs";
inline constexpr const char* NEW_GAME_MULTIPLAYER = "new_game_";

}  // namespace quill::States

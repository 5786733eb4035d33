#pragma once

#include <string>

#include "client/controller/DataMap.h"
#include "platform/events/Event.h"

namespace quill {

/// How a dialog ended, told on the window itself together with the data that it was opened with.
namespace WindowResult {
inline constexpr platform::Event<DataMapPtr> CONFIRMED{"confirmed"};
inline constexpr platform::Event<DataMapPtr> CANCELLED_WITH_BUTTON{"cancelledWithButton"};
inline constexpr platform::Event<DataMapPtr> CLOSED{"closed"};
inline constexpr platform::Event<DataMapPtr> CANCELLED{"cancelled"};
/// The name of the game mode that was chosen.
inline constexpr platform::Event<std::string> MODE_SELECTED{"modeSelect"};
}  // namespace WindowResult

struct WindowChange {
    std::string c;     // the window's class; empty when all windows were closed at once
    std::string name;  // then its name
};

namespace WindowEvent {
inline constexpr platform::Event<WindowChange> WAS_SHOWN{"WindowEvent.WAS_SHOWN"};
inline constexpr platform::Event<WindowChange> WAS_HIDDEN{"WindowEvent.WAS_HIDDEN"};
}  // namespace WindowEvent

/// Windows that the core opens without knowing how they look.
namespace Windows {
inline constexpr const char* ALERT_DIALOG = "AlertDialogView";
inline constexpr const char* CONFIRM_DIALOG = "ConfirmDialogView";
inline constexpr const char* OUT_OF_DATE = "OutOfDateView";
inline constexpr const char* ACCOUNT_REQUIRED = "AccountRequiredWindow";
inline constexpr const char* ENTER_USER_NAME = "EnterUserNameWindow";
inline constexpr const char* OPTIONS = "OptionsWindow";
inline constexpr const char* NEW_RANK = "RankIncreasePopup";
inline constexpr const char* QUEST_LOG = "QuestLogView";
inline constexpr const char* QUEUE = "RealtimeQueueView";
inline constexpr const char* DECK_SELECT = "DeckSelectPopup";
inline constexpr const char* GAME_MODE = "GameModePopup";
inline constexpr const char* NEW_DECK = "NewDeckScreen";
inline constexpr const char* CASTLE_SELECT = "CastleSelectPopup";
inline constexpr const char* END_OF_GAME = "EndOfGamePopup";
inline constexpr const char* CP_PROMPT = "CPPromptView";
inline constexpr const char* DRAFT_MATCH = "DraftEndGameView";
inline constexpr const char* DRAFT_COMPLETE = "DraftCompleteView";
inline constexpr const char* FACTION_UNLOCKED = "FactionUnlockedPopupView";
inline constexpr const char* SILVER_EARNED = "HCPurchaseCompleteView";
inline constexpr const char* POINTS_EARNED = "EarnCurrencyPopupView";
inline constexpr const char* SHARDS_EARNED = "EarnShardsPopupView";
inline constexpr const char* CASTLE_EARNED = "EarnCastlePopup";
inline constexpr const char* NEW_CARDS = "NewCardsQuickView";
inline constexpr const char* NEW_PACK = "NewPackQuickView";
inline constexpr const char* QUEST_COMPLETE = "QuestCompletePopupView";
inline constexpr const char* END_OF_SEASON = "EndOfSeasonPopupViewV2";
inline constexpr const char* END_OF_SEASON_DECKS = "EndOfSeasonDeckRanks";
inline constexpr const char* NEW_SEASON = "NewSeasonRankPopup";
inline constexpr const char* SYNCING = "SyncingScreenView";
inline constexpr const char* FRIENDS = "FriendManagerPopup";
inline constexpr const char* MESSAGES = "MessagesPopup";
// These two come with builds for a desktop store.
inline constexpr const char* LOGIN_OPTIONS = "LoginOptionsWindow";
inline constexpr const char* AUTH_OPTIONS = "AuthOptionsWindow";
// These six are given what they say: "cardTitle" and "price", "total", or "cardCount" and "earned",
// and "isCP" when that is in card points.
inline constexpr const char* CRAFT_CONFIRM = "CraftConfirmPopup";
inline constexpr const char* CRAFT_RESULTS = "CraftResultsPopup";
inline constexpr const char* DISENCHANT_CONFIRM = "DisenchantConfirmPopup";
inline constexpr const char* DISENCHANT_RESULTS = "DisenchantResultsPopup";
inline constexpr const char* CLEANUP_CONFIRM = "CleanupConfirmPopup";
inline constexpr const char* CLEANUP_RESULTS = "CleanupResultsPopup";
}  // namespace Windows

}  // namespace quill

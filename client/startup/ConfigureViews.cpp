#include "client/controller/StateMap.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/core/controls/PlayerActionFeedback.h"
#include "client/core/emotes/SpeechBubbles.h"
#include "client/startup/Configurations.h"
#include "client/views/account/AccountManagementScreen.h"
#include "client/views/account/AccountPrompts.h"
#include "client/views/account/LoginScreens.h"
#include "client/views/board/CombatObjectDisplay.h"
#include "client/views/board/CombatObjectDisplayState.h"
#include "client/views/board/PointerFeedback.h"
#include "client/views/board/TileFeedbacks.h"
#include "client/views/castles/CastleSelectPopup.h"
#include "client/views/collection/MyCardsCombinedView.h"
#include "client/views/crafting/CraftingPopups.h"
#include "client/views/currencies/CPPromptView.h"
#include "client/views/decks/DeckLookPopup.h"
#include "client/views/decks/NewDeckScreen.h"
#include "client/views/draft/DraftMainScreenV2.h"
#include "client/views/draft/DraftPaymentView.h"
#include "client/views/draft/DraftResultPopups.h"
#include "client/views/friends/FriendManagerPopup.h"
#include "client/views/match/CharacterDialogBoxView.h"
#include "client/views/match/ConfirmSurrenderView.h"
#include "client/views/match/ConnectionViews.h"
#include "client/views/match/GameView.h"
#include "client/views/match/TransitionLoaderScreen.h"
#include "client/views/matchmaking/DeckSelectPopup.h"
#include "client/views/matchmaking/NewGameMultiplayerView.h"
#include "client/views/matchmaking/RealtimeQueueView.h"
#include "client/views/news/NewsPopup.h"
#include "client/views/packs/OpenPacksScreen.h"
#include "client/views/packs/PackInfoView.h"
#include "client/views/popups/Dialogs.h"
#include "client/views/quests/QuestCompletePopupView.h"
#include "client/views/quests/QuestLogView.h"
#include "client/views/quests/QuestUpdatePopupController.h"
#include "client/views/ranks/RankPopups.h"
#include "client/views/ranks/SeasonPopups.h"
#include "client/views/replays/ReplaysPopup.h"
#include "client/views/results/EndOfGamePopup.h"
#include "client/views/rewards/AmountPopups.h"
#include "client/views/rewards/RewardSplashes.h"
#include "client/views/screens/PageTurn.h"
#include "client/views/screens/WaitingSign.h"
#include "client/views/settings/LanguageWindow.h"
#include "client/views/settings/OptionsWindow.h"
#include "client/views/show/ScreenShow.h"
#include "client/views/start/SplashScreen.h"
#include "client/views/start/StartScreenView.h"
#include "client/views/store/EventPopups.h"
#include "client/views/store/StoreMainView.h"
#include "client/views/store/StorePopups.h"
#include "client/views/tutorial/NuxEventListener.h"
#include "client/views/tutorial/NuxMoments.h"

namespace quill {

ConfigureViews::ConfigureViews(App& app) : AppConfiguration(app) {
    auto& screens = injector().get<StateMap>();
    screens.add<SplashScreen>(States::SPLASH_SCREEN);
    screens.add<StartScreenView>(States::START_SCREEN);
    screens.add<GameView>(States::GAME);
    screens.add<StoreMainView>(States::STORE_MAIN);
    screens.add<MyCardsCombinedView>(States::MY_CARDS);
    screens.add<DraftMainScreenV2>(States::DRAFT_MAIN);
    screens.add<LoginScreenView>(States::LOGIN_SCREEN);
    screens.add<EmailScreenView>(States::ACCOUNT_EMAIL_SCREEN);
    screens.add<PasswordScreenView>(States::PASSWORD_SCREEN);
    screens.add<AccountManagementScreen>(States::ACCOUNT_MANAGEMENT);
    screens.add<OpenPacksScreen>(States::OPEN_PACKS);
    screens.add<NewGameMultiplayerView>(States::NEW_GAME_MULTIPLAYER);
    auto& windows = injector().get<WindowController>();
    windows.add<AlertDialogView>();
    windows.add<FriendManagerPopup>();
    windows.add<AccountRequiredWindow>();
    windows.add<EnterUserNameWindow>();
    windows.add<OptionsWindow>();
    windows.add<LanguageWindow>();
    windows.add<NewsPopup>();
    windows.add<DeckSelectPopup>();
    windows.add<DeckLookPopup>();
    windows.add<GameModePopup>();
    windows.add<CastleSelectPopup>();
    windows.add<NewDeckScreen>();
    windows.add<RealtimeQueueView>();
    windows.add<ConfirmDialogView>();
    windows.add<OutOfDateView>();
    windows.add<ConfirmSurrenderView>();
    windows.add<EndOfGamePopup>();
    windows.add<SyncingScreenView>();
    windows.add<ReplaysPopup>();
    windows.add<CPPromptView>();
    windows.add<DraftPaymentView>();
    windows.add<DraftCompleteView>();
    windows.add<DraftEndGameView>();
    windows.add<PackInfoView>();
    windows.add<StoreQuantityPopup>();
    windows.add<DeckBuyPopup>();
    windows.add<SpecialEventPopup>();
    windows.add<StoreEventPopup>();
    windows.add<EarnCurrencyPopupView>();
    windows.add<EarnShardsPopupView>();
    windows.add<HCPurchaseCompleteView>();
    windows.add<EarnCastlePopup>();
    windows.add<FactionUnlockedPopupView>();
    windows.add<NewCardsQuickView>();
    windows.add<NewPackQuickView>();
    windows.add<QuestLogView>();
    windows.add<QuestCompletePopupView>();
    windows.add<RankIncreasePopup>();
    windows.add<RankedDetailPopup>();
    windows.add<EndOfSeasonPopupViewV2>();
    windows.add<EndOfSeasonPopupViewV3>();
    windows.add<EndOfSeasonDeckRanks>();
    windows.add<NewSeasonRankPopup>();
    windows.add<CraftConfirmPopup>();
    windows.add<CraftResultsPopup>();
    windows.add<DisenchantConfirmPopup>();
    windows.add<DisenchantResultsPopup>();
    windows.add<CleanupConfirmPopup>();
    windows.add<CleanupResultsPopup>();
    mapScreenShow(injector());
    injector().mapInterface<SpeechBubbles, CharacterDialogBoxView>();
    injector().mapInterface<MatchTransition, TransitionLoaderScreen>();
    selfStart<CombatObjectDisplay>();
    selfStart<CombatObjectDisplayState>();
    selfStart<PlayerActionFeedback>();
    selfStart<SpellSelectedTileFeedback>();
    selfStart<UnitEnemyRangeFeedback>();
    selfStart<UnitMoveAttackTilesFeedback>();
    selfStart<UnitMoveTilesFeedback>();
    selfStart<HudDragCardTileFeedback>();
    selfStart<QuestUpdatePopupController>();
    selfStart<NuxEventListener>();
    selfStart<NuxMoments>();
    selfStart<WaitingSign>();
    selfStart<PageTurn>();
    selfStart<StandAside>();
    // Last of all: it looks at what the others show.
    selfStart<MouseoverTilesFeedback>();
}

}  // namespace quill

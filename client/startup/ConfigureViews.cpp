/*
 * Tells the application which classes it can show. Full screens go into the StateMap, each under a
 * state; windows go into the WindowController by class alone; the remaining views are named for
 * self start and belong to neither registry. Two interfaces are bound to view classes on the way.
 * The constructor does all of this once, and the two registries, which the injector holds, keep
 * the result.
 */
#include "client/controller/StateMap.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/core/emotes/SpeechBubbles.h"
#include "client/startup/Configurations.h"
#include "client/views/board/CombatObjectDisplay.h"
#include "client/views/board/PointerFeedback.h"
#include "client/views/board/TileFeedbacks.h"
#include "client/views/collection/MyCardsCombinedView.h"
#include "client/views/match/CharacterDialogBoxView.h"
#include "client/views/match/ConnectionViews.h"
#include "client/views/match/GameView.h"
#include "client/views/match/TransitionLoaderScreen.h"
#include "client/views/quests/QuestUpdatePopupController.h"
#include "client/views/settings/OptionsWindow.h"
#include "client/views/show/ScreenShow.h"
#include "client/views/start/StartScreenView.h"
#include "client/views/store/StorePopups.h"

namespace quill {

// Declarations are enough for the views that are only named below as template arguments. This
// spares the source their headers, and a change in one of those views does not rebuild it.
class AccountManagementScreen;
class AccountRequiredWindow;
class AlertDialogView;
class CPPromptView;
class CastleSelectPopup;
class CleanupConfirmPopup;
class CleanupResultsPopup;
class CombatObjectDisplayState;
class ConfirmDialogView;
class ConfirmSurrenderView;
class CraftConfirmPopup;
class CraftResultsPopup;
class DeckLookPopup;
class DeckSelectPopup;
class DisenchantConfirmPopup;
class DisenchantResultsPopup;
class DraftCompleteView;
class DraftEndGameView;
class DraftMainScreenV2;
class DraftPaymentView;
class EarnCastlePopup;
class EarnCurrencyPopupView;
class EarnShardsPopupView;
class EmailScreenView;
class EndOfGamePopup;
class EndOfSeasonDeckRanks;
class EndOfSeasonPopupViewV2;
class EndOfSeasonPopupViewV3;
class EnterUserNameWindow;
class FactionUnlockedPopupView;
class FriendManagerPopup;
class GameModePopup;
class HCPurchaseCompleteView;
class LanguageWindow;
class LoginScreenView;
class NewCardsQuickView;
class NewDeckScreen;
class NewGameMultiplayerView;
class NewPackQuickView;
class NewSeasonRankPopup;
class NewsPopup;
class NuxEventListener;
class NuxMoments;
class OpenPacksScreen;
class OutOfDateView;
class PackInfoView;
class PageTurn;
class PasswordScreenView;
class PlayerActionFeedback;
class QuestCompletePopupView;
class QuestLogView;
class RankIncreasePopup;
class RankedDetailPopup;
class RealtimeQueueView;
class ReplaysPopup;
class SpecialEventPopup;
class SplashScreen;
class StoreEventPopup;
class StoreMainView;
class WaitingSign;

ConfigureViews::ConfigureViews(App& app) : AppConfiguration(app) {
    // Unlike selfStart, get hands the object over at once. If this is its first use, whatever
    // StateMap needs for its construction must have been mapped by a configuration that ran
    // earlier; the same goes for WindowController below.
    auto& screens = injector().get<StateMap>();
    // Each entry pairs one state with one class. A new screen needs its own value in States as
    // well as a line here.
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
    // From here on no state is given: a window is known by its class, and can lie over whichever
    // screen is current. Names are no guide to the kind, since NewDeckScreen, RealtimeQueueView
    // and SyncingScreenView are registered as windows too.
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
    // StoreQuantityPopup and DeckBuyPopup are neither declared above nor included under their own
    // names, so they come with a header that holds several classes. SyncingScreenView is another
    // such case.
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
    // Both variants are registered side by side. This list does not choose between them; that is
    // left to the code that opens the window.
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
    // Gets the injector like the mapInterface calls after it, so what it maps has to be looked up
    // in ScreenShow.
    mapScreenShow(injector());
    // The interface lies under client/core and the class under client/views. Binding them here
    // lets core code ask for SpeechBubbles without including a view header.
    injector().mapInterface<SpeechBubbles, CharacterDialogBoxView>();
    injector().mapInterface<MatchTransition, TransitionLoaderScreen>();
    // These objects have no state and are not added as windows, so this configuration brings them
    // up by no other way than selfStart. They start with the application and not when a screen
    // opens.
    selfStart<CombatObjectDisplay>();
    selfStart<CombatObjectDisplayState>();
    selfStart<PlayerActionFeedback>();
    // The tile feedbacks are separate objects, one for each occasion, and each needs its own line.
    // A new one that is only written and not named here is not started by this configuration.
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
    selfStart<MouseoverTilesFeedback>();
}

}  // namespace quill

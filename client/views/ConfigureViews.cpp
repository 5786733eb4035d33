/*
 * Ties the game's abstract names to the classes that show them, all in one constructor. Screens
 * are registered under the state that calls for them, windows by their class alone, and interfaces
 * of the game's core are mapped to implementations from the views. At the end it starts the
 * helpers that nobody here asks for by name. The order matters among those helpers, where the last
 * one depends on what the others show.
 */
#include "controller/bus/States.h"
#include "controller/state/StateMap.h"
#include "controller/window/WindowController.h"
#include "core/game/emotes/SpeechBubbles.h"
#include "core/game/gameplay/combat/PlayerActionFeedback.h"
#include "core/game/gameplay/map_objects/BoardDisplay.h"
#include "core/game/gameplay/show/CombatAnimator.h"
#include "core/game/gameplay/show/FigureMotion.h"
#include "core/game/gameplay/show/GoldFeedback.h"
#include "core/game/gameplay/show/MatchSounds.h"
#include "framework/app/Configurations.h"
#include "views/game/GameView.h"
#include "views/game/TransitionLoaderScreen.h"
#include "views/game/cards/ScreenCardFeedback.h"
#include "views/game/combat/BoardMotion.h"
#include "views/game/combat/CombatObjectDisplay.h"
#include "views/game/combat/CombatObjectDisplayState.h"
#include "views/game/combat/animation/BoardAnimator.h"
#include "views/game/hud/CharacterDialogBoxView.h"
#include "views/game/hud/CoinFlights.h"
#include "views/game/hud/ScreenMatchSounds.h"
#include "views/game/result/ConfirmSurrenderView.h"
#include "views/game/result/EndOfGamePopup.h"
#include "views/game/tiles/HudDragCardTileFeedback.h"
#include "views/game/tiles/MouseoverTilesFeedback.h"
#include "views/game/tiles/SpellSelectedTileFeedback.h"
#include "views/game/tiles/UnitEnemyRangeFeedback.h"
#include "views/game/tiles/UnitMoveAttackTilesFeedback.h"
#include "views/game/tiles/UnitMoveTilesFeedback.h"
#include "views/popups/DeckSelectPopup.h"
#include "views/popups/Dialogs.h"
#include "views/popups/RealtimeQueueView.h"
#include "views/popups/SyncingScreenView.h"
#include "views/screens/CardGallery.h"
#include "views/screens/Gallery.h"
#include "views/screens/StandInScreen.h"

namespace client {

ConfigureViews::ConfigureViews(App& app) : AppConfiguration(app) {
    // The registry is the injector's own, not one made here, so what is added stays after this
    // constructor has ended.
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
    // These two have no constant in States: whoever switches to them must use exactly these
    // strings.
    screens.add<Gallery>("gallery");
    screens.add<CardGallery>("cards");
    auto& windows = injector().get<WindowController>();
    // No key is given here, unlike for the screens, so a window is known by its type.
    windows.add<AlertDialogView>();
    windows.add<DeckSelectPopup>();
    windows.add<RealtimeQueueView>();
    windows.add<ConfirmDialogView>();
    windows.add<OutOfDateView>();
    windows.add<ConfirmSurrenderView>();
    windows.add<EndOfGamePopup>();
    windows.add<SyncingScreenView>();
    // The interface comes first, the class that stands in for it second. The core can ask for the
    // interface without including anything from the views; another display only needs another
    // second name here.
    injector().mapInterface<BoardDisplay, ScreenBoardDisplay>();
    injector().mapInterface<CombatAnimator, BoardAnimator>();
    injector().mapInterface<FigureMotion, BoardMotion>();
    injector().mapInterface<GoldFeedback, CoinFlights>();
    injector().mapInterface<MatchSounds, ScreenMatchSounds>();
    injector().mapInterface<SpeechBubbles, CharacterDialogBoxView>();
    injector().mapInterface<MatchTransition, TransitionLoaderScreen>();
    injector().mapInterface<CardFeedback, ScreenCardFeedback>();
    // Nothing is returned or kept here, so a helper has to find its own work once it is started. A
    // new one belongs before MouseoverTilesFeedback.
    selfStart<CombatObjectDisplay>();
    selfStart<CombatObjectDisplayState>();
    selfStart<PlayerActionFeedback>();
    selfStart<SpellSelectedTileFeedback>();
    selfStart<UnitEnemyRangeFeedback>();
    selfStart<UnitMoveAttackTilesFeedback>();
    selfStart<UnitMoveTilesFeedback>();
    selfStart<HudDragCardTileFeedback>();
    // Last of all: it looks at what the others show.
    selfStart<MouseoverTilesFeedback>();
}

}  // namespace client

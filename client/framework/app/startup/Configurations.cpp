#include "framework/app/startup/Configurations.h"

#include "controller/bus/States.h"
#include "controller/game_menus/GoBackState.h"
#include "controller/game_menus/MenuController.h"
#include "controller/game_menus/OpenExternalURL.h"
#include "controller/game_menus/UpdateFullScreenMode.h"
#include "controller/state/GarbageCollectOnSwitchState.h"
#include "controller/state/StateMap.h"
#include "controller/state/SwitchMusicOnStateLoad.h"
#include "controller/window/WindowController.h"
#include "core/cms/texts/LocalizedCMSText.h"
#include "core/game/emotes/SpeechBubbles.h"
#include "core/game/gameplay/combat/PlayerActionFeedback.h"
#include "core/game/gameplay/map/assets/IMap.h"
#include "core/game/gameplay/map_objects/BoardDisplay.h"
#include "core/game/gameplay/show/CombatAnimator.h"
#include "core/game/gameplay/show/FigureMotion.h"
#include "core/game/gameplay/show/GoldFeedback.h"
#include "core/game/gameplay/show/MatchSounds.h"
#include "core/game/gameplay/turns/PostActionsCleanup.h"
#include "core/game/gameplay/turns/SubmitTurn.h"
#include "core/notifications/AndroidNotifications.h"
#include "core/notifications/HandleNotificationData.h"
#include "core/notifications/IPushExtension.h"
#include "core/notifications/NotificationsModel.h"
#include "core/remote/ServerConfigData.h"
#include "core/remote/SocketConnectionsManager.h"
#include "core/session/SyncOnSessionStart.h"
#include "core/user/MigrateStorage.h"
#include "core/user/User.h"
#include "core/user/auth/DesktopStore.h"
#include "core/user/auth/MaintainAuthentication.h"
#include "core/user/auth/UserLoginPendingState.h"
#include "framework/analytics/AnalyticsController.h"
#include "framework/app/localConfig/AppVersionModel.h"
#include "framework/applicationRating/ApplicationRatingService.h"
#include "framework/applicationRating/IRatingPrompt.h"
#include "framework/localization/LocalizationRepository.h"
#include "framework/remote/http/AccessDeniedResendBacklog.h"
#include "framework/remote/http/HttpFailHandler.h"
#include "framework/session/SessionTracker.h"
#include "framework/sound/SoundSettings.h"
#include "framework/sound/SoundSystem.h"
#include "framework/storage/GeneralLocalStorage.h"
#include "framework/storage/LocalFileStorage.h"
#include "framework/storage/SafeLocalStorage.h"
#include "framework/text/MobileTextInput.h"
#include "framework/tween/TweenController.h"
#include "framework/updater/AppUpdateSystem.h"
#include "framework/updater/IClientLauncher.h"
#include "ui/button/ButtonLoadingController.h"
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
#include "views/screens/Gallery.h"
#include "views/screens/StandInScreen.h"
#include "worldDisplay/InputControl.h"
#include "worldDisplay/MapController.h"
#include "worldDisplay/WorldDisplay.h"

namespace client {

ConfigureFramework::ConfigureFramework(App& app) : AppConfiguration(app) {
    selfStart<SoundSystem>();
    selfStart<SoundSettings>();
    selfStart<User>();
    selfStart<FastCommandMap>();
    selfStart<AppVersionModel>();
    selfStart<AccessDeniedResendBacklog>();
    selfStart<TweenController>();
    selfStart<AnalyticsController>();
    selfStart<SessionTracker>();
}

ConfigureEngineMain::ConfigureEngineMain(App& app) : AppConfiguration(app) {
    injector().mapInterface<IMap, MapController>();
    selfStart<WorldDisplay>();
    selfStart<InputControl>();
}

ConfigureStorage::ConfigureStorage(App& app) : AppConfiguration(app) {
    injector().mapInterface<ISafeLocalStorage, SafeLocalStorage>();
    injector().mapInterface<ILocalStorage, GeneralLocalStorage>();
    injector().mapInterface<IFileStorage, LocalFileStorage>();
    selfStart<MigrateStorage>();
}

ConfigureUpdater::ConfigureUpdater(App& app) : AppConfiguration(app) {
    injector().mapInterface<IClientLauncher, NoClientLauncher>();
    selfStart<UpdateApp>();
}

ConfigureAndroidNotifications::ConfigureAndroidNotifications(App& app) : AppConfiguration(app) {
    injector().mapInterface<IPushExtension, NoPushExtension>();
    selfStart<AndroidNotifications>();
}

ConfigureText::ConfigureText(App& app) : AppConfiguration(app) {
    injector().mapInterface<ICustomTextInput, MobileTextInput>();
}

ConfigureApplicationRating::ConfigureApplicationRating(App& app) : AppConfiguration(app) {
    injector().mapInterface<IRatingPrompt, NoRatingPrompt>();
    selfStart<ApplicationRatingService>();
}

ConfigureController::ConfigureController(App& app) : AppConfiguration(app) {
    fastCommand().mapEvent<OpenExternalURL>(ExternalURLEvent::OPEN);
    selfStart<MenuController>();
    selfStart<GoBackState>();
    selfStart<WindowController>();
    selfStart<ButtonLoadingController>();
    selfStart<GarbageCollectOnSwitchState>();
    selfStart<UpdateFullScreenMode>();
}

ConfigureSocial::ConfigureSocial(App& app) : AppConfiguration(app) {
    awaits({"UserFriendsModel"});
    selfStart<SyncOnSessionStart>();
    awaits({"AddFriendByName", "FriendsOnlineStatusModel", "UserChatReceiver"});
}

ConfigureTurns::ConfigureTurns(App& app) : AppConfiguration(app) {
    selfStart<SubmitTurn>();
    selfStart<PostActionsCleanup>();
}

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
    screens.add<Gallery>("gallery");
    auto& windows = injector().get<WindowController>();
    windows.add<AlertDialogView>();
    windows.add<DeckSelectPopup>();
    windows.add<RealtimeQueueView>();
    windows.add<ConfirmDialogView>();
    windows.add<OutOfDateView>();
    windows.add<ConfirmSurrenderView>();
    windows.add<EndOfGamePopup>();
    windows.add<SyncingScreenView>();
    injector().mapInterface<BoardDisplay, ScreenBoardDisplay>();
    injector().mapInterface<CombatAnimator, BoardAnimator>();
    injector().mapInterface<FigureMotion, BoardMotion>();
    injector().mapInterface<GoldFeedback, CoinFlights>();
    injector().mapInterface<MatchSounds, ScreenMatchSounds>();
    injector().mapInterface<SpeechBubbles, CharacterDialogBoxView>();
    injector().mapInterface<MatchTransition, TransitionLoaderScreen>();
    injector().mapInterface<CardFeedback, ScreenCardFeedback>();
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

ConfigureNotifications::ConfigureNotifications(App& app) : AppConfiguration(app) {
    selfStart<NotificationsModel>();
    fastCommand().mapEvent<HandleNotificationData>(NotificationsEvent::MOBILE_NOTIFY_RECEIVED);
}

ConfigureAuth::ConfigureAuth(App& app) : AppConfiguration(app) {
    selfStart<UserLoginPendingState>();
    selfStart<MaintainAuthentication>();
    selfStart<DesktopStore>();
}

ConfigureRemote::ConfigureRemote(App& app) : AppConfiguration(app) {
    fastCommand().mapEvent<HttpFailHandler>(HttpEvent::FAIL);
    selfStart<SocketConnectionsManager>();
    selfStart<ServerConfigData>();
}

ConfigureSound::ConfigureSound(App& app) : AppConfiguration(app) {
    fastCommand().mapEvent<SwitchMusicOnStateLoad>(StateEvent::DISPLAYED);
}

ConfigureLocalization::ConfigureLocalization(App& app) : AppConfiguration(app) {
    selfStart<LocalizedCMSText>();
    selfStart<LocalizationRepository>();
}

}  // namespace client

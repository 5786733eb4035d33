/*
 * Wires the smaller modules of the client to the application, one constructor for each.
 * mapInterface() ties an interface to the class that stands for it, mapEvent() ties a command to
 * an event, and selfStart() names a class that shall run without being asked for. The constructors
 * keep no state of their own; what they register lives in the App they are given. They run in the
 * order of Configurations.h, so a module may build on those before it.
 */
#include "client/startup/Configurations.h"

#include "client/controller/GoBackState.h"
#include "client/controller/SwitchMusicOnStateLoad.h"
#include "client/controller/WindowController.h"
#include "client/core/account/DesktopStore.h"
#include "client/core/account/MaintainAuthentication.h"
#include "client/core/account/User.h"
#include "client/core/account/UserLoginPendingState.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/board/IMap.h"
#include "client/core/board/MapController.h"
#include "client/core/board/WorldDisplay.h"
#include "client/core/chat/ChatLine.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/friends/AddFriendByName.h"
#include "client/core/friends/FriendsOnlineStatusModel.h"
#include "client/core/friends/RecentPlayersModel.h"
#include "client/core/friends/UserFriendsModel.h"
#include "client/core/menus/OpenExternalURL.h"
#include "client/core/notifications/HandleNotificationData.h"
#include "client/core/notifications/IPushExtension.h"
#include "client/core/notifications/NotificationsModel.h"
#include "client/core/rating/ApplicationRatingService.h"
#include "client/core/servers/HttpFailHandler.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/core/session/SocketConnectionsManager.h"
#include "client/core/settings/UpdateFullScreenMode.h"
#include "client/framework/app/AppUpdateSystem.h"
#include "client/framework/app/TweenController.h"
#include "client/framework/config/AppVersionModel.h"
#include "client/framework/http/AccessDeniedResendBacklog.h"
#include "client/framework/input/MobileTextInput.h"
#include "client/framework/localization/LocalizationRepository.h"
#include "client/framework/sound/SoundSettings.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/framework/storage/GeneralLocalStorage.h"
#include "client/framework/storage/LocalFileStorage.h"
#include "client/framework/storage/SafeLocalStorage.h"
#include "client/startup/MasterControlProgram.h"
#include "client/ui/button/ButtonLoadingController.h"

namespace quill {

// A declaration is enough for selfStart(), so these classes need no header here.
class AndroidNotifications;
class GarbageCollectOnSwitchState;
class InputControl;
class MenuController;
class MigrateStorage;
class SessionTracker;
class SyncOnSessionStart;

// Gives the configurations that belong to this build alone. The entries are descriptions, not
// finished objects: the constructors need an App, which isn't at hand here. Those for analytics,
// expansion files and game services have empty constructors and register nothing;
// AnalyticsController is started by ConfigureFramework.
std::vector<Configuration> ownConfigurations() {
    return {
        configuration<ConfigureAndroidNotifications>(), configuration<ConfigureText>(),
        configuration<ConfigureApplicationRating>(),    configuration<ConfigureAnalytics>(),
        configuration<ConfigureAPKExpansionFiles>(),    configuration<ConfigureGameServices>(),
    };
}

// Runs first. ConfigureStorage comes only after this and ConfigureEngineMain, so its stores aren't
// mapped yet while these lines run. FastCommandMap is started here, ahead of the later modules
// that call fastCommand().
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

// The interfaces are mapped before MigrateStorage is named, so they can be resolved whether it is
// created at once or later. Another kind of store is put in here, and code that asks for the
// interface stays as it is.
ConfigureStorage::ConfigureStorage(App& app) : AppConfiguration(app) {
    injector().mapInterface<ISafeLocalStorage, SafeLocalStorage>();
    injector().mapInterface<ILocalStorage, GeneralLocalStorage>();
    injector().mapInterface<IFileStorage, LocalFileStorage>();
    selfStart<MigrateStorage>();
}

ConfigureUpdater::ConfigureUpdater(App& app) : AppConfiguration(app) {
    // Code that asks for IClientLauncher gets this class; a build with another launcher changes
    // only this line.
    injector().mapInterface<IClientLauncher, NoClientLauncher>();
    selfStart<UpdateApp>();
}

ConfigureAndroidNotifications::ConfigureAndroidNotifications(App& app) : AppConfiguration(app) {
    // Mapped ahead of AndroidNotifications, so that the interface is known by the time it starts.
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
    // A command needs no selfStart(): the event is what sets it to work.
    fastCommand().mapEvent<OpenExternalURL>(ExternalURLEvent::OPEN);
    selfStart<MenuController>();
    selfStart<GoBackState>();
    selfStart<WindowController>();
    selfStart<ButtonLoadingController>();
    selfStart<GarbageCollectOnSwitchState>();
    selfStart<UpdateFullScreenMode>();
}

ConfigureSocial::ConfigureSocial(App& app) : AppConfiguration(app) {
    selfStart<UserFriendsModel>();
    selfStart<SyncOnSessionStart>();
    selfStart<AddFriendByName>();
    selfStart<FriendsOnlineStatusModel>();
    selfStart<UserChatReceiver>();
    selfStart<RecentPlayersModel>();
}

ConfigureNotifications::ConfigureNotifications(App& app) : AppConfiguration(app) {
    selfStart<NotificationsModel>();
    fastCommand().mapEvent<HandleNotificationData>(NotificationsEvent::MOBILE_NOTIFY_RECEIVED);
}

// Only the link between a displayed state and the music is made here; SoundSystem and
// SoundSettings are already started by ConfigureFramework.
ConfigureSound::ConfigureSound(App& app) : AppConfiguration(app) {
    fastCommand().mapEvent<SwitchMusicOnStateLoad>(StateEvent::DISPLAYED);
}

ConfigureLocalization::ConfigureLocalization(App& app) : AppConfiguration(app) {
    selfStart<LocalizedCMSText>();
    selfStart<LocalizationRepository>();
}

// User isn't in this list because ConfigureFramework has named it already; a second selfStart()
// has no place here.
ConfigureAuth::ConfigureAuth(App& app) : AppConfiguration(app) {
    selfStart<UserLoginPendingState>();
    selfStart<MaintainAuthentication>();
    selfStart<DesktopStore>();
}

ConfigureEngineMain::ConfigureEngineMain(App& app) : AppConfiguration(app) {
    // Comes before WorldDisplay and InputControl, so that either can ask for IMap as soon as it
    // exists.
    injector().mapInterface<IMap, MapController>();
    selfStart<WorldDisplay>();
    selfStart<InputControl>();
}

ConfigureRemote::ConfigureRemote(App& app) : AppConfiguration(app) {
    // Tied to the event before the connections are named, so a failure during their start already
    // finds its handler.
    fastCommand().mapEvent<HttpFailHandler>(HttpEvent::FAIL);
    selfStart<SocketConnectionsManager>();
    selfStart<ServerConfigData>();
}

}  // namespace quill

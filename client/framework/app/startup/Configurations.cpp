#include "framework/app/Configurations.h"

#include "controller/state/GarbageCollectOnSwitchState.h"
#include "controller/state/GoBackState.h"
#include "controller/state/SwitchMusicOnStateLoad.h"
#include "controller/window/WindowController.h"
#include "core/analytics/AnalyticsController.h"
#include "core/cms/texts/LocalizedCMSText.h"
#include "core/game_menus/MenuController.h"
#include "core/game_menus/OpenExternalURL.h"
#include "core/game_menus/UpdateFullScreenMode.h"
#include "core/notifications/AndroidNotifications.h"
#include "core/notifications/HandleNotificationData.h"
#include "core/notifications/IPushExtension.h"
#include "core/notifications/NotificationsModel.h"
#include "core/session/SyncOnSessionStart.h"
#include "core/user/MigrateStorage.h"
#include "core/user/User.h"
#include "framework/app/localConfig/AppVersionModel.h"
#include "framework/applicationRating/ApplicationRatingService.h"
#include "framework/applicationRating/IRatingPrompt.h"
#include "framework/localization/LocalizationRepository.h"
#include "framework/remote/http/AccessDeniedResendBacklog.h"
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

ConfigureNotifications::ConfigureNotifications(App& app) : AppConfiguration(app) {
    selfStart<NotificationsModel>();
    fastCommand().mapEvent<HandleNotificationData>(NotificationsEvent::MOBILE_NOTIFY_RECEIVED);
}

ConfigureSound::ConfigureSound(App& app) : AppConfiguration(app) {
    fastCommand().mapEvent<SwitchMusicOnStateLoad>(StateEvent::DISPLAYED);
}

ConfigureLocalization::ConfigureLocalization(App& app) : AppConfiguration(app) {
    selfStart<LocalizedCMSText>();
    selfStart<LocalizationRepository>();
}

}  // namespace client

#include <gtest/gtest.h>

#include "client/controller/MenuEvent.h"
#include "client/core/account/User.h"
#include "client/core/notifications/NotificationsModel.h"
#include "client/core/settings/UserSettings.h"
#include "client/core/settings/UserSettingsLoader.h"
#include "tests/client/core/account/AccountClient.h"

namespace quill {
namespace {

TEST(UserSettings, LoadWhenBothStoresAreReadyAndKeepWhatThePlayerChose) {
    test::Client first;
    auto& settings = first.get<UserSettings>();
    int loads = 0;
    first.listen(UserSettings::LOADED, [&] { ++loads; });
    first.openStorage();
    EXPECT_EQ(loads, 1);
    EXPECT_FALSE(settings.fullScreen());
    EXPECT_TRUE(settings.isUnitFeedback(UserSettings::UNIT_FEEDBACK_GLOW));
    settings.setUnitFeedback(UserSettings::UNIT_FEEDBACK_GREYSCALE);
    settings.setFullScreenMode(true);
    first.advance(1);

    test::Client second;
    second.files = first.files;
    second.openStorage();
    EXPECT_TRUE(second.get<UserSettings>().fullScreen());
    EXPECT_TRUE(second.get<UserSettings>().isUnitFeedback(UserSettings::UNIT_FEEDBACK_GREYSCALE));
}

TEST(UserSettings, LeaveTheWindowAsItWasAskedForUntilThePlayerChooses) {
    for (const bool isFull : {true, false}) {
        test::Client client;
        client.stage.setFullScreen(isFull);
        client.openStorage();
        auto& settings = client.get<UserSettings>();
        settings.setFullScreenMode(!isFull);
        settings.keepScreenMode();
        client.send(UserEvent::READY);
        EXPECT_EQ(settings.fullScreen(), isFull);
        settings.setFullScreenMode(!isFull);
        client.send(UserEvent::READY);
        EXPECT_EQ(settings.fullScreen(), !isFull);
    }
}

struct NotificationSwitch : testing::Test, AccountClient {
    NotificationsModel& model = get<NotificationsModel>();
    UserSettingsLoader& loader = get<UserSettingsLoader>();
};

TEST_F(NotificationSwitch, IsWhatTheServerSays) {
    api.answer("getSettings", {{"notifyEnabled", 0}});
    loader.preload();
    EXPECT_TRUE(model.enabled());
    advance(0);
    EXPECT_FALSE(model.enabled());
    loader.preload();
    advance(0);
    EXPECT_EQ(api.heard(), "getSettings ");

    api.answer("notificationSetting", nullptr);
    send(MenuEvent::TOGGLE_NOTIFICATIONS);
    advance(0);
    EXPECT_EQ(api.lastVars, (json::object{{"enabled", 1}}));
    EXPECT_TRUE(model.enabled());
    api.fail("notificationSetting", "");
    send(MenuEvent::TOGGLE_NOTIFICATIONS);
    advance(0);
    EXPECT_TRUE(model.enabled());
}

TEST_F(NotificationSwitch, BelongsToOneAccount) {
    get<User>().setup(DEVICE_LOGIN);
    api.answer("getSettings", {{"notifyEnabled", false}});
    loader.preload();
    advance(0);
    EXPECT_FALSE(model.enabled());
    loader.preload();
    get<User>().setup(ANNS_LOGIN);
    EXPECT_FALSE(model.loaded());
    EXPECT_TRUE(model.enabled());
    // The first account's settings come late.
    loader.preload();
    get<User>().setup(DEVICE_LOGIN);
    advance(0);
    EXPECT_FALSE(model.loaded());
}

}  // namespace
}  // namespace quill

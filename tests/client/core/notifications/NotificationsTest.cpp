/*
 * Plays the device and the server around the push notification code and checks what comes out. The
 * first group of tests starts AndroidNotifications against a recording IPushExtension: the test
 * fires the captured listener as the device would, moves the clock, then reads the requests or the
 * parsed notifications. The second group leaves the device out and sends MOBILE_NOTIFY_RECEIVED
 * straight to the mapped HandleNotificationData command. Its results reach the log through
 * RESUME_MATCH and CHALLENGED. Time moves only through advance(), so delays are checked without
 * real waiting.
 */
#include <gtest/gtest.h>

#include "client/controller/StateController.h"
#include "client/core/account/User.h"
#include "client/core/notifications/HandleNotificationData.h"
#include "client/core/notifications/IPushExtension.h"
#include "client/core/notifications/NotificationsModel.h"
#include "client/framework/app/AppPauseState.h"
#include "client/framework/app/FastCommandMap.h"
#include "client/framework/localization/LocalizationEvent.h"
#include "platform/data/Encoding.h"
#include "tests/client/core/account/AccountClient.h"

namespace quill {
class AndroidNotifications;
}  // namespace quill

namespace quill {
namespace {

// Records calls and keeps the listener handed to create(), through which a test reports a token or
// an incoming message. The listener is empty until create() has run, so a test must start
// AndroidNotifications before using it.
struct FakePush : IPushExtension {
    bool create(const PushOptions&, PushListener told) override {
        listener = std::move(told);
        return true;
    }
    void registerDevice() override { ++registrations; }
    void showWhileRunning(bool show) override { shows = show; }
    void cancelNotifications() override {}

    PushListener listener;
    int registrations = 0;
    bool shows = false;
};

struct Push : testing::Test, AccountClient {
    // The fake has to be mapped before a test calls start(), so that AndroidNotifications is given
    // this object. The member is already constructed when the constructor body runs.
    Push() { injector.mapInstance<IPushExtension>(push); }

    void request() { send(NotificationsEvent::UPDATE_TOKEN); }
    // Moves the clock first, so requests that fall due within these seconds are included. Reading
    // also empties the record: the next call returns just what came later.
    std::string heardAfter(double seconds) {
        advance(seconds);
        return api.heard();
    }

    FakePush push;
};

TEST_F(Push, TellsTheServerTheTokenOnceThereIsAnAccount) {
    start<AndroidNotifications>();
    api.answer("setNotifyToken", nullptr);
    get<RequestNotificationsOnStartup>().execute();
    // The second run must not register the device again while the first registration is still
    // waiting for its token.
    get<RequestNotificationsOnStartup>().execute();
    EXPECT_EQ(push.registrations, 1);
    push.listener.registered("token");
    EXPECT_EQ(heardAfter(0), "");
    get<User>().setup(DEVICE_LOGIN);
    EXPECT_EQ(heardAfter(0), "setNotifyToken ");
    EXPECT_EQ(api.lastVars, (json::object{{"token", "token"}, {"mobileType", "android"}}));

    // At 600 s the known token is sent again without a new registration. At 600 + 1260 = 1860 s it
    // counts as old, and the device has to register once more.
    advance(600);
    request();
    EXPECT_EQ(push.registrations, 1);
    EXPECT_EQ(heardAfter(0), "setNotifyToken ");
    advance(1260);
    request();
    EXPECT_EQ(push.registrations, 2);
}

TEST_F(Push, TriesToUploadTheTokenAgain) {
    start<AndroidNotifications>();
    get<User>().setup(DEVICE_LOGIN);
    api.fail("setNotifyToken", "");
    push.listener.registered("token");
    // Drops the first, failing upload, so the loop starts exactly at the failure.
    heardAfter(0);
    // Each failed try doubles the pause, which puts the retries at 2, 6, 14 and 30 s. Stopping 0.1
    // s early shows that none comes too soon.
    for (const double pause : {2, 4, 8, 16}) {
        EXPECT_EQ(heardAfter(pause - 0.1), "");
        EXPECT_NE(heardAfter(0.1), "");
    }
}

TEST_F(Push, ShowsNotificationsOnlyInTheBackground) {
    start<AndroidNotifications>();
    stage.setActive(false);
    EXPECT_TRUE(push.shows);
    stage.setActive(true);
    EXPECT_FALSE(push.shows);
}

TEST_F(Push, DoesNotExistOnDesktops) {
    runtime.os = "Windows 10";
    start<AndroidNotifications>();
    request();
    stage.setActive(false);
    EXPECT_EQ(push.registrations, 0);
    EXPECT_FALSE(push.shows);
}

TEST_F(Push, ReadsWhatTheServerSent) {
    start<AndroidNotifications>();
    listen(NotificationsEvent::MOBILE_NOTIFY_RECEIVED, [this](MobileNotification& notification) {
        log += platform::writeJson(*notification.payload) +
               (notification.isStartupNotification ? " opened " : " ");
    });
    // The payload arrives either as base64 of a JSON object or as plain text. Plain text becomes
    // the id, so "match 7" turns into {"id":"match 7"}. The second argument ends up as
    // isStartupNotification. Both messages are held back for more than 0.4 s, come out by 0.5 s
    // and keep their order.
    push.listener.received(platform::toBase64(R"({"id":"5","newMatch":true})"), false);
    push.listener.received("match 7", true);
    advance(0.4);
    EXPECT_EQ(log, "");
    advance(0.1);
    EXPECT_EQ(log, R"({"id":"5","newMatch":true} {"id":"match 7"} opened )");
}

// Maps the command to the event itself, so these tests need neither a device nor
// AndroidNotifications. The listeners write into the log what the command decided.
struct Notified : testing::Test, AccountClient {
    Notified() {
        get<FastCommandMap>().mapEvent<HandleNotificationData>(
            NotificationsEvent::MOBILE_NOTIFY_RECEIVED);
        get<StateController>().startup();
        advance(0.1);
        listen(NotificationsEvent::RESUME_MATCH, [this](MatchToResume& match) {
            log += "match " + match.id + " on " + match.serverName + " ";
        });
        listen(NotificationsEvent::CHALLENGED, [this](MatchChallenge& challenge) {
            log += challenge.requestName + " wants " + challenge.gameMode + " ";
        });
    }

    // Clears the log first, so an expectation covers this notification alone. The 0.1 s lets the
    // command finish, as it does not act within send().
    void receive(const json::object& payload, bool opened = false) {
        log.clear();
        send(NotificationsEvent::MOBILE_NOTIFY_RECEIVED,
             {std::make_shared<json::object>(payload), opened});
        advance(0.1);
    }
};

TEST_F(Notified, LeadsThePlayerToWhatItIsAbout) {
    receive({{"id", "5"}}, true);
    EXPECT_EQ(log, "match 5 on game ");
    // The same id without being opened by the player leads nowhere, while the challenge below is
    // passed on although it was not opened either.
    receive({{"id", "5"}});
    EXPECT_EQ(log, "");
    receive({{"requestFrom", "8"}, {"requestName", "Bea"}, {"gameMode", "hero"}});
    EXPECT_EQ(log, "Bea wants hero ");

    const json::object newMatch = {{"id", "5"}, {"newMatch", true}};
    receive(newMatch);
    EXPECT_EQ(log, "dialog.newMatchReady.body ");
    // Hands back the dialog that is already open: the log gains no second body text. Confirming it
    // resumes the match just as opening the notification would.
    const auto dialog = get<WindowController>().showWindow(Windows::CONFIRM_DIALOG);
    dialog->events().send(WindowResult::CONFIRMED);
    EXPECT_EQ(log, "dialog.newMatchReady.body match 5 on game ");
    get<WindowController>().hideAll();
    // A player who is already in the game state is not asked about a new match.
    get<StateController>().goToState("game");
    advance(0.1);
    receive(newMatch);
    EXPECT_EQ(log, "");
}

TEST_F(Notified, WaitsForTheTexts) {
    get<LocalizationRepository>().requestLoad();
    ASSERT_FALSE(get<LocalizationRepository>().textReady());
    log.clear();
    send(NotificationsEvent::MOBILE_NOTIFY_RECEIVED,
         {std::make_shared<json::object>(json::object{{"id", "5"}}), true});
    EXPECT_EQ(log, "");
    advance(0.1);
    EXPECT_EQ(log, "match 5 on game ");
    // A further TEXT_READY must not run the command again: it waits for the texts once, and the
    // match is resumed a single time.
    send(LocalizationEvent::TEXT_READY);
    EXPECT_EQ(log, "match 5 on game ");
}

}  // namespace
}  // namespace quill

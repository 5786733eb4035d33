#include <gtest/gtest.h>

#include "client/controller/DialogPopupController.h"
#include "client/controller/MenuEvent.h"
#include "client/core/matchmaking/RealtimeQueueManager.h"
#include "client/core/matchmaking/StartRealTimeMatch.h"
#include "client/core/ranks/UserLevelModel.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/sockets/SocketEvent.h"
#include "client/framework/sockets/SocketService.h"
#include "rules/state/match/MatchModel.h"
#include "server/storage/Database.h"
#include "tests/support/Client.h"
#include "tests/support/Player.h"

namespace quill {
namespace {

/// The same account on another device.
struct OtherDevice : test::Client {
    OtherDevice(platform::Network& network, Auth& account) {
        injector.mapInstance(network);
        openStorage();
        get<Auth>().saveId(account.getId());
        get<Auth>().saveToken(account.getToken());
        sockets.addListener("loggedInOtherDevice", life, this, &OtherDevice::onThrownOut);
        sockets.addServer("meta", "ws://127.0.0.1", {3});
        sockets.startConnection("meta");
    }
    void onThrownOut(const platform::Message&) { isThrownOut = true; }

    SocketService& sockets = get<SocketService>();
    bool isThrownOut = false;
};

struct OtherDeviceTest : testing::Test, protected test::Player {};

TEST_F(OtherDeviceTest, ALostClientThatComesBackLeavesTheAccountToTheNewerOne) {
    for (const bool isAtTitle : {false, true}) {
        SCOPED_TRACE(isAtTitle);
        if (isAtTitle) {
            network.plugIn(false);
            network.cutAll();
            get<FastEventBus>().send(MenuEvent::CRITICAL_FAILURE_REBOOT);
            advance(30);
            network.plugIn(true);
        } else {
            get<StartRealTimeMatch>().execute(
                {.deck = "gutter_crew", .opponent = std::string(MatchModel::MATCHMAKING)});
            advance(1);
            EXPECT_TRUE(get<RealtimeQueueManager>().isInQueue());
            get<SocketService>().endAllConnections();
        }
        OtherDevice other(network, get<Auth>());
        for (int i = 0; i < 600; ++i) {
            if (i == 10) get<FastEventBus>().send(SocketEvent::NEED_CHANGED);
            other.tweener.advance(0.1);
            advance(0.1);
        }
        EXPECT_EQ(state(), States::SPLASH_SCREEN);
        EXPECT_FALSE(other.isThrownOut);

        const auto level = get<UserLevelModel>().playerLevel();
        server.database().run("INSERT OR REPLACE INTO belongings VALUES (?, 'experience', '', ?)",
                              {get<Auth>().getId(), std::int64_t(isAtTitle ? 600 : 300)});
        get<DialogPopupController>().hideDialogs();
        advance(1);
        tap({568, 300});
        advance(5);
        EXPECT_EQ(state(), States::START_SCREEN) << "the player wants it back here";
        EXPECT_TRUE(other.isThrownOut);
        EXPECT_GT(get<UserLevelModel>().playerLevel(), level) << "what was won there counts here";
        EXPECT_FALSE(get<RealtimeQueueManager>().isWaiting()) << "that was long ago";
    }
}

}  // namespace
}  // namespace quill

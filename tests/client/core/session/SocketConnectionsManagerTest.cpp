#include <gtest/gtest.h>

#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/StateMap.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/controller/WindowEvent.h"
#include "client/core/match/MatchLoadingModel.h"
#include "client/core/matchmaking/RealtimeQueueManager.h"
#include "client/core/session/SocketConnectionsManager.h"
#include "client/core/session/SplashConnection.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/sockets/SocketEvent.h"
#include "client/framework/sockets/SocketServerConnection.h"
#include "client/framework/sockets/SocketService.h"
#include "tests/support/Client.h"
#include "tests/support/SocketServer.h"

namespace quill {
namespace {

struct SplashNeeds {
    bool startNux = false;
    bool needConnection = false;
};
struct SplashScreen : test::PlainView, SplashConnection {
    void postConstruct() { load(); }
    bool startNux() const override { return needs->startNux; }
    bool needConnection() const override { return needs->needConnection; }
    void waitForPlayer() override {}
    Inject<SplashNeeds> needs;
};
struct OtherScreen : test::PlainView {
    void postConstruct() { load(); }
};
struct AlertDialogView : test::PlainView {};

}  // namespace

INJECTABLE(SplashNeeds)
INJECTABLE(SplashScreen)
INJECTABLE(OtherScreen)
INJECTABLE(AlertDialogView)

namespace {

class SocketConnectionsManagerTest : public testing::Test {
protected:
    SocketConnectionsManagerTest() {
        client.openStorage();
        client.get<Auth>().saveId("7");
        client.get<StateMap>().add<SplashScreen>(States::SPLASH_SCREEN);
        for (const char* state : {States::START_SCREEN, States::GAME, States::DRAFT_MAIN}) {
            client.get<StateMap>().add<OtherScreen>(state);
        }
        client.get<WindowController>().add<AlertDialogView>();
        client.start<SocketConnectionsManager>();
        client.get<SocketService>().addServer("game", "127.0.0.1", {80});
        client.get<StateController>().startup();
        client.advance(1);
    }
    void show(const char* state) {
        client.send(StateEvent::SWITCH_STATE, {state});
        client.advance(1);
    }
    bool isConnected() const {
        return client.get<SocketService>().connection("game")->isConnected();
    }

    mutable test::Client client;
    test::SocketServer server{client.network, 80};
    SplashNeeds& splash = client.get<SplashNeeds>();
};

TEST_F(SocketConnectionsManagerTest, NeedsNoServerWhileTheSplashWaitsForThePlayer) {
    EXPECT_FALSE(isConnected());
    for (bool* need : {&splash.startNux, &splash.needConnection,
                       &client.get<MatchLoadingModel>().isLoadingNuxMatch}) {
        *need = true;
        client.send(SocketEvent::NEED_CHANGED);
        client.advance(0);
        EXPECT_TRUE(isConnected());
        *need = false;
        client.send(SocketEvent::NEED_CHANGED);
        EXPECT_FALSE(isConnected());
    }
    show(States::START_SCREEN);
    EXPECT_TRUE(isConnected());
}

TEST_F(SocketConnectionsManagerTest, AsksTheGameServerOftenWhereAMatchIsNear) {
    const struct {
        const char* state;
        bool queue;
        double silence;
    } rows[] = {{States::START_SCREEN, false, 61},
                {States::DRAFT_MAIN, false, 9},
                {States::GAME, false, 61},
                {States::START_SCREEN, true, 9}};
    for (const auto& row : rows) {
        SCOPED_TRACE(std::string(row.state) + (row.queue ? " in the queue" : ""));
        show(row.state);
        if (row.queue) {
            client.get<RealtimeQueueManager>().start(MatchQueue::SEALED, "1", "");
            server.say({{"route", "enteredMatchQueue"}, {"attemptId", "1"}, {"type", "practice"}});
            client.advance(0);
            client.send(SocketEvent::NEED_CHANGED);
        }
        server.say({{"route", "news"}});
        client.advance(0);
        server.heard();
        client.advance(row.silence - 0.1);
        EXPECT_EQ(server.heard(), "");
        client.advance(0.1);
        EXPECT_EQ(server.heard(), "ping ");
    }
}

TEST_F(SocketConnectionsManagerTest, EndsTheSessionOfAnAccountThatPlaysElsewhere) {
    show(States::GAME);
    std::string log;
    client.listen(StateEvent::DISPLAYED, [&] { log += "splash "; });
    client.listen(WindowEvent::WAS_SHOWN, [&] { log += "dialog "; });
    server.say({{"route", "loggedInOtherDevice"}});
    client.advance(1);
    EXPECT_EQ(log, "splash dialog ");
    EXPECT_FALSE(isConnected());
    show(States::START_SCREEN);
    EXPECT_TRUE(isConnected());
}

TEST_F(SocketConnectionsManagerTest, LogsOutForAnotherAccount) {
    show(States::START_SCREEN);
    server.heard();
    client.send(UserEvent::CHANGED);
    client.send(UserEvent::READY);
    client.advance(0);
    EXPECT_EQ(server.heard(), "userLogout user ");
}

}  // namespace
}  // namespace quill

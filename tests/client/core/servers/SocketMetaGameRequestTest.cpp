#include <gtest/gtest.h>

#include "client/controller/DialogPopupController.h"
#include "client/controller/WindowController.h"
#include "client/controller/WindowEvent.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/core/servers/SocketMetaGameDataRequest.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/sockets/SocketEvent.h"
#include "tests/support/Client.h"
#include "tests/support/SocketServer.h"

namespace quill {
namespace {
struct AlertDialogView : test::PlainView {};

/// Asks, and needs the answer.
struct Curious : BusListener {
    void ask() { ChainRun::start(learn(), life_, *tweener_); }
    Chain<> learn() { co_await requests->ask({"getQuests", "updateQuests"}); }
    Inject<SocketMetaGameRequestManager> requests;
};
}  // namespace

INJECTABLE(AlertDialogView)
INJECTABLE(Curious)

namespace {

class SocketMetaGameRequestTest : public testing::Test {
protected:
    SocketMetaGameRequestTest() {
        client.openStorage();
        client.get<Auth>().saveId("7");
        client.get<SocketService>().addServer("meta", "127.0.0.1", {8080});
        client.get<SocketService>().setKeepAliveStrategy("meta", 600, 20);
        client.get<SocketService>().startConnection("meta");
        client.advance(0);
        server.heard();
        client.get<WindowController>().add<AlertDialogView>();
        client.listen(WindowEvent::WAS_SHOWN, [this] { log += "dialog "; });
        client.listen(SocketEvent::DATA_TIMEOUT_ONE_TRY, [this] { log += "timeout "; });
        client.listen(SocketEvent::DATA_FAILURE, [this] { log += "dataFailure "; });
    }

    auto note(const std::string& name) {
        return [this, name](bool success) { log += name + (success ? "+ " : "- "); };
    }
    /// What the server and the client's bus heard in that time.
    std::string after(double seconds) {
        client.advance(seconds);
        return server.heard() + std::exchange(log, {});
    }

    test::Client client;
    test::SocketServer server{client.network, 8080};
    SocketMetaGameRequestManager& requests = client.get<SocketMetaGameRequestManager>();
    SocketMetaGameDataRequest& loads = client.get<SocketMetaGameDataRequest>();
    std::string log;
};

TEST_F(SocketMetaGameRequestTest, OneAnswerResolvesAllRequestsOfItsRoute) {
    requests.request("craft", {}, note("a"));
    requests.request("craft", {}, [&](bool) {
        log += "b ";
        requests.request("craft", {}, note("next"));
    });
    requests.request("other", {}, note("other"));
    EXPECT_EQ(after(1), "craft craft other ");
    requests.onSuccess("craft");
    EXPECT_EQ(after(0), "craft a+ b ");
}

TEST_F(SocketMetaGameRequestTest, AsksNoMoreWhenTheClientHasEnded) {
    client.get<Curious>().ask();
    EXPECT_EQ(after(1), "getQuests ");
    std::destroy_at(&client.injector);
    EXPECT_EQ(after(30), "");
    std::construct_at(&client.injector);
}

TEST_F(SocketMetaGameRequestTest, TellsOfAFullDiskAtOnceInsteadOfTryingAgain) {
    client.setTexts({{"common.diskFull.body", "full"}, {"common.connectionError.body", "line"}});
    auto& windows = client.get<WindowController>();
    const auto words = [&] {
        return windows.showWindow(Windows::ALERT_DIALOG)->externalData()->text("text");
    };
    requests.request("craft", {}, note("a"));
    after(1);
    server.say({{"route", "diskFull"}, {"requestId", "somebody else's"}});
    EXPECT_EQ(after(0), "");
    server.say({{"route", "diskFull"}, {"requestId", server.lastMessage["requestId"]}});
    EXPECT_EQ(after(0), "dialog a- ");
    EXPECT_EQ(words(), "full");
    client.get<DialogPopupController>().connectionError();
    EXPECT_EQ(words(), "full") << "whoever has asked may complain, too";
    after(60);
    client.get<DialogPopupController>().connectionError();
    EXPECT_EQ(words(), "line");
}

TEST_F(SocketMetaGameRequestTest, TriesFourTimes) {
    const struct {
        const char* name;
        SocketRequestOptions options;
        const char* end;
    } rows[] = {
        {"in the foreground", {}, "timeout dialog a- "},
        {"in the background", {.background = true}, "timeout a- "},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        requests.request("craft", {}, note("a"), row.options);
        EXPECT_EQ(after(14.9), "craft craft craft ");
        EXPECT_EQ(after(0.1), "craft ");
        EXPECT_EQ(after(4.9), "");
        EXPECT_EQ(after(0.1), row.end);
    }
    requests.request("craft", {}, note("a"));
    for (int i = 0; i < 4; ++i) requests.failure("craft");
    EXPECT_EQ(after(0), "craft craft craft craft dialog a- ");
}

TEST_F(SocketMetaGameRequestTest, GivesUpAtOnceWhereNothingElseHelps) {
    requests.request("craft", {}, note("a"), {.noRetry = true});
    requests.request("craft", {}, note("b"), {.noRetry = true});
    requests.failure("craft");
    EXPECT_EQ(after(0), "craft craft a- b- ");
    requests.request("craft", {}, note("c"));
    client.send(SocketEvent::AUTH_FAIL);
    EXPECT_EQ(after(30), "craft c- ");
    loads.load("getQuests", note("d"));
    client.send(SocketEvent::AUTH_FAIL);
    EXPECT_EQ(after(30), "getQuests dialog d- timeout dataFailure ");
}

// Or whoever tries to buy something again after a silence would pay twice.
TEST_F(SocketMetaGameRequestTest, RepeatsAQuestionUntilTheServerHasSpoken) {
    const auto buy = [&](const char* what) {
        ChainRun::start(
            [](auto& requests, std::string what) -> Chain<> {
                co_await requests.ask({"buy", "bought", {{"item", what}}});
            }(requests, what),
            client.life, client.tweener, [](std::exception_ptr) {});
        client.advance(0);
        const std::string id = toPlainText(server.lastMessage["requestId"]);
        after(30);
        return id;
    };
    const std::string first = buy("hat");
    EXPECT_NE(buy("crown"), first);
    EXPECT_EQ(buy("hat"), first);
    client.send(SERVER_CONFIG_UPDATED);
    after(35);
    EXPECT_EQ(buy("hat"), first) << "as after each break of the line";
    EXPECT_EQ(buy("hat"), first) << "which has broken again";
    client.send(SERVER_CONFIG_UPDATED);
    buy("crown");
    after(30);
    EXPECT_NE(buy("hat"), first) << "they have seen by now what they have, whatever else was asked";
    client.send(UserEvent::CHANGED);
    const std::string second = buy("hat");
    server.say({{"route", "bought"}, {"requestId", second}});
    after(0);
    EXPECT_NE(buy("hat"), second);
}

TEST_F(SocketMetaGameRequestTest, SendsOnlyTheLatestTryAfterAnInterruption) {
    client.get<SocketService>().endConnection("meta");
    requests.request("craft", {}, note("a"));
    loads.load("getQuests");
    after(11);
    client.get<SocketService>().startConnection("meta");
    client.advance(0);
    server.say({{"route", "authenticated"}});
    EXPECT_EQ(after(0), "user ping craft getQuests ");
}

TEST_F(SocketMetaGameRequestTest, LoadsDataOnceForAllWhoAsk) {
    loads.load("getQuests", note("a"), {.timeout = 12, .background = true});
    loads.load("getQuests", note("b"));
    loads.load("getFriends", note("c"));
    EXPECT_EQ(after(5), "getQuests getFriends getFriends timeout ");
    loads.loadComplete("getQuests");
    loads.loadComplete("getQuests");
    EXPECT_EQ(after(0), "a+ b+ ");
    EXPECT_EQ(after(15),
              "getFriends getFriends timeout timeout timeout dialog c- timeout dataFailure ");
}

TEST_F(SocketMetaGameRequestTest, EndsLoadsWithTheirAccount) {
    loads.load("getQuests", note("a"));
    loads.load("getFriends", note("b"));
    client.send(UserEvent::CHANGED);
    EXPECT_EQ(after(30), "getQuests getFriends a- timeout dataFailure b- timeout dataFailure ");
}

}  // namespace
}  // namespace quill

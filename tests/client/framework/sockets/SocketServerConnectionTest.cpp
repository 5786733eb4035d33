/*
 * Runs the client's socket connection against a fake server on a simulated clock and checks what
 * crosses the line, when, and for which account. The fixture logs account 7 in and starts the
 * line, but nothing moves until a test advances the clock, which carries messages both ways. What
 * the server received is read as a string of routes, and connection attempts as port@milliseconds;
 * reading either record empties it, so an expectation covers just what came since the last look.
 * Events and news on the client's side gather in log, which is not emptied.
 */
#include <gtest/gtest.h>

#include "client/framework/app/AppPauseState.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/sockets/SocketEvent.h"
#include "client/framework/sockets/SocketServerConnection.h"
#include "client/framework/sockets/SocketService.h"
#include "tests/support/SocketServer.h"
#include "tests/support/WatchedNetwork.h"

namespace quill {
namespace {

class SocketServerConnectionTest : public testing::Test {
protected:
    // The account is saved before the connection starts, so the first login already carries id 7
    // and its token.
    SocketServerConnectionTest() {
        client.openStorage();
        client.get<AppPauseState>().setup(&client.stage);
        logIn("7");
        sockets.addListener("news", client.life, this, &SocketServerConnectionTest::onNews);
        // Only port 80 has a server behind it, so an attempt on 8089 fails and the connection has
        // to come round to 80 again.
        sockets.addServer("game", "ws://127.0.0.1", {80, 8089});
        sockets.startConnection("game");
        client.listen(SocketEvent::NEED_AUTH, [this] { log += "NEED_AUTH "; });
        client.listen(SocketEvent::RECONNECTED, [this] { log += "RECONNECTED "; });
    }

    void logIn(const std::string& account) {
        client.get<Auth>().saveId(account);
        client.get<Auth>().saveToken("token of " + account);
    }
    // The first advance connects and sends the login, the second delivers the server's answer. The
    // two reads at the end throw away the login and the attempt, so that a test sees only what it
    // causes itself.
    void open() {
        client.advance(0);
        server.say({{"route", "authenticated"}});
        client.advance(0);
        server.heard();
        network.attempts();
    }
    void send(const std::string& route) { sockets.send("game", route); }
    std::string heardAfter(double seconds) {
        client.advance(seconds);
        return server.heard();
    }
    // The tests send news without __originServer; the client adds it, using the name given to
    // addServer. So "hello" from this server is logged as "hello@game ".
    void onNews(const platform::Message& message) {
        log += std::string((*message)["text"].get_string()) + "@" +
               std::string((*message)["__originServer"].get_string()) + " ";
    }

    // Members are built in the order of declaration, so the client has to stand before the
    // network, server and sockets that are made from it.
    test::Client client;
    test::WatchedNetwork network{client};
    test::SocketServer server{client.network, 80};
    SocketService& sockets = client.get<SocketService>();
    std::string log;
};

TEST_F(SocketServerConnectionTest, LogsTheAccountInAndAsksForALifeSign) {
    // A ping follows the login, yet lastMessage still holds the login, so pings don't replace it.
    EXPECT_EQ(heardAfter(0), "user ping ");
    EXPECT_EQ(server.lastMessage["clientId"].get_string().size(), 8u);
    // The id differs from run to run, so only its length is checked; blanking it lets the rest be
    // compared as a whole.
    server.lastMessage["clientId"] = "";
    const json::object expected = {{"route", "user"},         {"id", "7"},
                                   {"token", "token of 7"},   {"platform", "android"},
                                   {"clientVersion", "1726"}, {"clientId", ""}};
    EXPECT_EQ(server.lastMessage, expected);
}

// The refused message belongs to account 7, who was logged in when the refusal came. If 7 stays,
// it goes out again ahead of the newer ones; if 8 takes over, it is dropped, while early and late
// were sent after the change and belong to 8.
TEST_F(SocketServerConnectionTest, DeliversWhatWasHeldBackToTheAccountItBelongsTo) {
    const struct {
        const char* name;
        const char* account;
        const char* heard;
    } rows[] = {
        {"same account", "7", "refused early late "},
        {"another account", "8", "early late "},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        logIn("7");
        open();
        server.say({{"route", "access_denied"}, {"rawMessage", R"({"route":"refused"})"}});
        client.advance(0);
        server.hangUp();
        client.advance(0);
        const auto early = std::make_shared<json::object>();
        logIn(row.account);
        // The caller keeps a pointer to this object and changes it while the message waits. The
        // rows check only that the message still goes out once and in its place.
        sockets.send("game", "early", early);
        (*early)["changed"] = true;
        send("dropped");
        send("late");
        sockets.removeBacklog("game", "dropped");
        // The line is tried on 8089 after 0.75 s and on 80 half a second later, so it is back
        // after 1.25 s.
        client.advance(0.75);
        client.advance(0.5);
        server.heard();
        server.say({{"route", "authenticated"}});
        EXPECT_EQ(heardAfter(0), row.heard);
    }
}

TEST_F(SocketServerConnectionTest, KeepsMessagesOfAnAccountFromTheNextOne) {
    open();
    server.hangUp();
    client.advance(0);
    send("buyPack");
    logIn("8");
    // Two seconds exceed the 1.25 s a reconnect takes, so the silence after the authentication
    // means that buyPack was discarded and isn't just late.
    client.advance(2);
    server.heard();
    server.say({{"route", "authenticated"}});
    EXPECT_EQ(heardAfter(0), "");
}

TEST_F(SocketServerConnectionTest, SendsOnlyForAnAccount) {
    open();
    // The letters take two, three and four bytes in UTF-8, so comparing the whole message shows
    // that each length survives the way to the server.
    const json::object chat = {{"route", "chat"}, {"text", "Grüße 漢 😀"}};
    sockets.send("game", "chat", std::make_shared<json::object>(chat));
    EXPECT_EQ(heardAfter(0), "chat ");
    EXPECT_EQ(server.lastMessage, chat);
    // With an empty id nobody is logged in: ordinary messages no longer go out, but the logout
    // still does.
    logIn("");
    send("b");
    EXPECT_EQ(heardAfter(0), "");
    sockets.logoutAll();
    EXPECT_EQ(heardAfter(0), "userLogout ");
}

TEST_F(SocketServerConnectionTest, BeginsAnotherRunWithALogoutOfAllLines) {
    test::SocketServer other{client.network, 81};
    sockets.addServer("meta", "ws://127.0.0.1", {81});
    sockets.startConnection("meta");
    open();
    const json::value run = server.lastMessage["clientId"];
    sockets.logoutAll();
    EXPECT_EQ(heardAfter(0), "userLogout ");
    EXPECT_EQ(server.lastMessage["clientId"], run);
    // Both servers see the same id, so it belongs to the run of the client and not to one line.
    EXPECT_EQ(other.lastMessage["clientId"], run);
    // READY logs in again on the line that is still open, and this login is the first message with
    // a new id.
    client.send(UserEvent::READY);
    EXPECT_EQ(heardAfter(0), "user ");
    EXPECT_NE(server.lastMessage["clientId"], run);
}

// Two refusals in one frame cause a single login, and both messages are repeated in their old
// order once it is accepted. A bad token is different: the client reports NEED_AUTH and logs in
// again only after READY.
TEST_F(SocketServerConnectionTest, LogsInOnceForManyRefusals) {
    open();
    for (const char* route : {"a", "b"}) {
        const std::string text = std::string(R"({"route":")") + route + R"("})";
        server.say({{"route", "access_denied"}, {"rawMessage", text}});
    }
    EXPECT_EQ(heardAfter(0.1), "user ");
    server.say({{"route", "authenticated"}});
    EXPECT_EQ(heardAfter(0), "a b ");
    server.say({{"route", "bad_token"}});
    client.advance(0);
    EXPECT_EQ(log, "NEED_AUTH ");
    client.send(UserEvent::READY);
    EXPECT_EQ(heardAfter(0), "user ");
}

// No login is answered here. The second and third go out as soon as READY comes, but the fourth is
// held back for between 2.4 and 2.5 s.
TEST_F(SocketServerConnectionTest, WaitsBeforeItLogsInForTheFourthTime) {
    EXPECT_EQ(heardAfter(0), "user ping ");
    for (int i = 0; i < 2; ++i) {
        client.advance(10.001);
        server.heard();
        client.send(UserEvent::READY);
        EXPECT_EQ(heardAfter(0), "user ");
    }
    client.advance(10.001);
    server.heard();
    client.send(UserEvent::READY);
    EXPECT_EQ(heardAfter(2.4), "");
    EXPECT_EQ(heardAfter(0.1), "user ");
}

TEST_F(SocketServerConnectionTest, ConnectsAnewEverMorePatiently) {
    // Steps from one due timer to the next, since one large jump could blur the times of the
    // attempts. The last step may overshoot, which is why watch(35) still includes the attempt at
    // 35640.
    const auto watch = [this](double until) {
        while (client.clock.seconds() < until) client.advance(*client.tweener.next());
        return network.attempts();
    };
    open();
    server.hangUp();
    client.advance(0);
    EXPECT_EQ(watch(2), "8089@750 80@1250 ");
    client.network.plugIn(false);
    // The line is found dead five seconds after the first unanswered question.
    EXPECT_EQ(watch(35),
              "8089@15250 80@15750 8089@16500 80@17625 8089@19312 80@21843 8089@25640 80@30640 "
              "8089@35640 ");
    client.network.plugIn(true);
    // The last attempt, at 35640, went to 8089, so the next one, five seconds later, goes to 80
    // and finds the server.
    client.advance(5);
    EXPECT_TRUE(sockets.connection("game")->isConnected());
}

TEST_F(SocketServerConnectionTest, FindsOutWhenTheLineIsDead) {
    open();
    sockets.setKeepAliveStrategy("game", 600, 20);
    server.say({{"route", "news"}, {"text", "hello"}});
    client.advance(0);
    EXPECT_EQ(log, "hello@game ");
    server.answersPings = false;
    EXPECT_EQ(heardAfter(600.9), "");
    // The question comes 601 s after the start and may stay unanswered for 20 s, so the line is
    // given up at 621 s and 8089 is tried at once.
    EXPECT_EQ(heardAfter(0.1), "ping ");
    client.advance(19.9);
    EXPECT_EQ(network.attempts(), "");
    client.advance(0.1);
    EXPECT_EQ(network.attempts(), "8089@621000 ");
}

TEST_F(SocketServerConnectionTest, GivesOnlyADeadLineUpForRubbish) {
    open();
    // The first payload goes out raw and the others pass through the encoder, so they fail at
    // different stages. The last has 20 MiB of blanks before a valid message, and "huge" must not
    // reach the log either. None of them may cost the connection, not even a connection_error sent
    // by the server.
    for (const std::string& payload :
         {std::string("no deflate"), encodeServerMessage("{"), encodeServerMessage("[1]"),
          encodeServerMessage("null"), encodeServerMessage(R"({"text":"no route"})"),
          encodeServerMessage(R"({"route":"connection_error"})"),
          encodeServerMessage(std::string(20 << 20, ' ') + R"({"route":"news","text":"huge"})")}) {
        server.sendFrame(payload);
    }
    client.advance(0.1);
    EXPECT_EQ(network.attempts(), "");
    server.say({{"route", "news"}, {"text", "still there"}});
    client.advance(0);
    EXPECT_EQ(log, "still there@game ");
}

TEST_F(SocketServerConnectionTest, HandlesMessagesWhenTheApplicationIsAwake) {
    open();
    client.stage.setActive(false);
    for (const char* text : {"one", "two"}) {
        server.say({{"route", "news"}, {"text", text}});
        client.advance(0);
    }
    EXPECT_EQ(log, "");
    // Waking delivers the held messages within this call, in the order of arrival; no advance is
    // needed.
    client.stage.setActive(true);
    EXPECT_EQ(log, "one@game two@game ");
}

}  // namespace
}  // namespace quill

#include <gtest/gtest.h>

#include "base/Injector.h"
#include "client/framework/sockets/RawSocketConnection.h"
#include "tests/support/SocketServer.h"
#include "tests/support/WatchedNetwork.h"

namespace quill {

/// Writes down what a connection tells.
struct RawConnectionLog final : RawSocketOwner {
    void onOpen() override { log += "open "; }
    void onPayload(platform::BytesView payload) override {
        log += (payload.size() < 9 ? std::string(payload) : std::to_string(payload.size())) + " ";
        if (payload == "pause") tweener->pauseAll();
    }
    void onPong() override { log += "pong "; }
    void onClosed() override { log += "closed "; }
    void onIoError() override { log += "error "; }
    std::string take() { return std::exchange(log, {}); }

    RawSocketConnection raw{*this};
    Inject<platform::Tweener> tweener;
    std::string log;
};

INJECTABLE(RawConnectionLog)

namespace {

class RawSocketConnectionTest : public testing::Test {
protected:
    void connect() {
        line->raw.setup("ws://127.0.0.1", {80, 8089});
        client.advance(0);
        line->take();
        server.heard();
    }
    std::string after(double seconds) {
        client.advance(seconds);
        return line->take();
    }

    test::Client client;
    test::WatchedNetwork network{client};
    test::SocketServer server{client.network, 80};
    test::SocketServer second{client.network, 8089};
    std::shared_ptr<RawConnectionLog> line = client.injector.instantiate<RawConnectionLog>();
};

TEST_F(RawSocketConnectionTest, TellsNothingBeforeTheNetworkIsAsked) {
    line->raw.setup("ws://127.0.0.1", {80});
    EXPECT_EQ(line->take(), "");
    EXPECT_FALSE(line->raw.isConnected());
    EXPECT_EQ(after(0), "open pong ");
    EXPECT_EQ(server.heard(), "ping ");
}

TEST_F(RawSocketConnectionTest, ReadsFramesHoweverTheyAreSplit) {
    const std::string largest(MAX_MESSAGE_SIZE, 'x');
    for (const std::size_t pieces : {0, 1, 3, 5000}) {
        SCOPED_TRACE(pieces);
        connect();
        client.network.splitInto(pieces);
        for (const std::string& payload : {std::string("ab"), std::string(), std::string("\2"),
                                           std::string("\1"), std::string("message")}) {
            server.sendFrame(payload);
        }
        if (pieces != 1) server.sendFrame(largest);
        EXPECT_EQ(after(0.1),
                  std::string("ab pong pong message ") + (pieces != 1 ? "1048576 " : ""));
    }
}

TEST_F(RawSocketConnectionTest, ReadsOnWhenAMessagePausesEverything) {
    connect();
    server.write(encodeFrame("pause") + encodeFrame("go on"));
    EXPECT_EQ(after(0.1), "pause go on ");
}

TEST_F(RawSocketConnectionTest, HandlesFramesThatComeTogetherOneAfterAnother) {
    connect();
    server.write(encodeFrame("a1") + encodeFrame("a2") + encodeFrame("a3"));
    EXPECT_EQ(after(0), "a1 ");
    EXPECT_EQ(after(0.009), "");
    EXPECT_EQ(after(0.001), "a2 ");
    // The last words of a server count, also when it leaves at once.
    server.write(encodeFrame("a4"));
    server.hangUp();
    EXPECT_EQ(after(0), "a3 closed a4 ");
}

TEST_F(RawSocketConnectionTest, LeavesAServerThatCantBeFollowed) {
    for (const char* length : {"\x01\x00\x10\x00", "\x00\x00\x00\x80"}) {
        connect();
        test::SocketServer& other = server.connections > second.connections ? server : second;
        other.write({length, 4});
        EXPECT_EQ(after(0), "closed ");
    }
}

TEST_F(RawSocketConnectionTest, TakesTheNextPortAfterEveryClose) {
    connect();
    server.hangUp();
    EXPECT_EQ(after(0), "closed ");
    line->raw.connect();
    EXPECT_EQ(after(0), "open pong ");
    line->raw.close();
    EXPECT_EQ(line->take(), "closed ");
    line->raw.connect();
    after(0);
    client.network.cutAll();
    EXPECT_EQ(after(0), "closed error ");
    line->raw.connect();
    EXPECT_EQ(network.attempts(), "80@0 8089@0 80@0 8089@0 ");
}

TEST_F(RawSocketConnectionTest, GivesAnAttemptFifteenSeconds) {
    line->raw.setup("127.0.0.1", {80});
    line->raw.close();
    // Meanwhile the network says nothing.
    client.tweener.advance(15);
    line->raw.connect();
    EXPECT_EQ(network.attempts(), "80@0 ");
    client.tweener.advance(0.001);
    line->raw.connect();
    EXPECT_EQ(network.attempts(), "80@15001 ");
    EXPECT_EQ(after(0), "open pong ");
}

TEST_F(RawSocketConnectionTest, AsksOnceInFiveSecondsWhetherTheServerLives) {
    connect();
    server.answersPings = false;
    for (int i = 0; i < 12; ++i) {
        line->raw.sendKeepAlive();
        after(1);
    }
    EXPECT_EQ(server.heard(), "ping ping ");
    server.sendFrame({});
    after(0);
    line->raw.sendKeepAlive();
    after(0);
    EXPECT_EQ(server.heard(), "ping ");
}

}  // namespace
}  // namespace quill

#include "tests/platform/net/NetworkFixture.h"

namespace platform::test {

namespace {

class MemoryNetworkTest : public testing::Test {
protected:
    void SetUp() override {
        listening = std::move(*network.listen("127.0.0.1", 8088, [this](auto connection) {
            server.connection = std::move(connection);
            server.connection->listen(server.listener());
        }));
        client.connection = network.connect("game.example", 8088, client.listener());
        network.poll();
        ASSERT_EQ(client.connected, 1);
    }

    MemoryNetwork network;
    std::unique_ptr<Listening> listening;
    Peer client, server;
};

TEST_F(MemoryNetworkTest, DeliversInPiecesOfTheWantedSize) {
    std::vector<Bytes> pieces;
    server.connection->listen({.received = [&](BytesView bytes) { pieces.emplace_back(bytes); }});
    network.splitInto(3);
    client.connection->write("12345");
    client.connection->write("67");
    network.poll();
    EXPECT_EQ(pieces, (std::vector<Bytes>{"123", "456", "7"}));
}

TEST_F(MemoryNetworkTest, WithoutANetworkBytesWaitAndNewConnectionsFail) {
    network.plugIn(false);
    client.connection->write("patience");
    Peer late;
    late.connection = network.connect("game.example", 8088, late.listener());
    network.poll();
    EXPECT_EQ(server.received, "");
    EXPECT_TRUE(late.closed);
    EXPECT_FALSE(client.closed);
    network.plugIn(true);
    network.poll();
    EXPECT_EQ(server.received, "patience");
}

TEST_F(MemoryNetworkTest, ACutEndsBothSidesWithAnError) {
    client.connection->write("lost");
    network.cutAll();
    EXPECT_FALSE(client.closed);
    network.poll();
    for (const Peer* peer : {&client, &server}) {
        EXPECT_EQ(peer->received, "");
        ASSERT_TRUE(peer->closed);
        EXPECT_NE(peer->closed->text, "");
    }
}

}  // namespace

}  // namespace platform::test

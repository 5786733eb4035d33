#include "platform/data/Random.h"
#include "tests/server/ServerTest.h"

namespace server::test {

using SocketsTest = ServerTest;

TEST_F(SocketsTest, LetsInWithATokenAndReturnsWhatCameTooEarly) {
    const json::object player = newPlayer();
    post("addUsername", proof(player, {{"username", "Ann"}}));
    for (const auto port : {server.ports.game, server.ports.meta, server.ports.chat}) {
        const auto socket = connect(port);
        write(*socket, client::encodeFrame({}));
        EXPECT_EQ(socket->routes(), "pong");
        say(*socket, {{"route", "getLatestCms"}, {"text", "\u00e4"}});
        const auto refused = socket->next();
        EXPECT_EQ(refused.at("route"), "access_denied");
        EXPECT_EQ(refused.at("rawMessage"), "{\"route\":\"getLatestCms\",\"text\":\"\u00e4\"}");

        say(*socket, {{"route", "user"}, {"id", player.at("id")}, {"token", "guessed"}});
        EXPECT_EQ(socket->routes(), "bad_token");
        logIn(*socket, player);
        const auto welcome = socket->next();
        EXPECT_EQ(welcome.at("route"), "authenticated");
        if (port == server.ports.meta) {
            EXPECT_EQ(welcome.at("username"), "Ann");
            EXPECT_EQ(welcome.at("email"), nullptr);
            EXPECT_EQ(welcome.at("hasPw"), false);
        }
        say(*socket, {{"route", "nobody knows this"}});
        say(*socket, {{"route", "getLatestCms"}});
        EXPECT_EQ(socket->next().at("version"), "v1");
        say(*socket, {{"route", "userLogout"}, {"clientId", "run1"}});
        say(*socket, {{"route", "getLatestCms"}});
        EXPECT_EQ(socket->routes(), "access_denied");
    }
}

TEST_F(SocketsTest, KeepsAnAccountOnOneDevice) {
    const json::object player = newPlayer();
    const auto game = connect(server.ports.game);
    const auto meta = connect(server.ports.meta);
    logIn(*game, player, "old");
    logIn(*meta, player, "old");
    const auto again = connect(server.ports.game);
    logIn(*again, player, "old");
    EXPECT_EQ(game->routes(), "authenticated") << "a reconnection is no other device";

    const auto newer = connect(server.ports.meta);
    logIn(*newer, player, "new");
    EXPECT_EQ(newer->routes(), "authenticated");
    EXPECT_EQ(game->routes(), "loggedInOtherDevice");
    EXPECT_EQ(meta->routes(), "authenticated loggedInOtherDevice");
    EXPECT_FALSE(meta->isClosed) << "it would only come back";
}

// Whatever one client does, it costs that client's connection at most.
TEST_F(SocketsTest, CutsOffWhoMisbehaves) {
    const json::object player = newPlayer();
    const auto friendly = connect(server.ports.meta);
    logIn(*friendly, player);
    EXPECT_EQ(friendly->routes(), "authenticated");

    const auto message = [](std::string_view text) {
        return client::encodeFrame(client::encodeClientMessage(text));
    };
    const struct {
        const char* name;
        platform::Bytes bytes;
        double seconds;
        bool isCutOff;
    } rows[] = {
        {"no DEFLATE", client::encodeFrame("hello"), 0, true},
        {"no JSON", message("{\"route\":"), 0, true},
        {"no object", message("[1]"), 0, true},
        {"far too deep", message("{\"route\":" + std::string(100'000, '[')), 0, true},
        {"a huge frame", std::string("\xff\xff\xff\xff", 4), 0, true},
        {"a frame beyond the limit", std::string("\x01\x00\x10\x00", 4), 0, true},
        {"a frame that swells", message(std::string(9 << 20, ' ') + "{}"), 0, true},
        {"half a length", std::string("\x05\x00", 2), 32, true},
        {"half a message", message("{\"route\":\"x\"}").substr(0, 9), 32, true},
        {"half a message for a while", message("{\"route\":\"x\"}").substr(0, 9), 28, false},
        {"silence", "", 601, false},
        {"silence for ever", "", 1000, true},
        {"no route", message("{}"), 0, false},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        const auto socket = connect(server.ports.game);
        write(*socket, row.bytes);
        for (int second = 0; second < row.seconds; ++second) {
            if (second % 60 == 0) write(*friendly, client::encodeFrame({}));
            advance(1);
        }
        EXPECT_EQ(socket->isClosed, row.isCutOff);
        friendly->routes();
        say(*friendly, {{"route", "getLatestCms"}});
        EXPECT_EQ(friendly->routes(), "latestCms");
    }
}

TEST_F(SocketsTest, CutsOffWhoReadsNothing) {
    const auto socket = connect(server.ports.game);
    socket->connection->listen({});
    const auto isCutOff = [&] { return server.log().find("doesn't read") != std::string::npos; };
    // Each comes back whole, and nearly as long.
    const json::object message = {{"route", platform::secretText(500'000)}};
    for (int i = 0; i < 40 && !isCutOff(); ++i) {
        say(*socket, message);
        advance(1);
    }
    EXPECT_TRUE(isCutOff());
}

TEST_F(SocketsTest, MakesWhoFloodsItWait) {
    const json::object player = newPlayer();
    const auto socket = connect(server.ports.meta);
    logIn(*socket, player);
    socket->routes();
    const auto message =
        client::encodeFrame(client::encodeClientMessage("{\"route\":\"getLatestCms\"}"));
    platform::Bytes flood;
    for (int i = 0; i < 1000; ++i) flood += message;
    write(*socket, flood);
    const auto count = [&] {
        int answers = 0;
        while (!socket->next().is_null()) ++answers;
        return answers;
    };
    const int atOnce = count();
    EXPECT_GT(atOnce, 20);
    EXPECT_LT(atOnce, 200);
    for (int i = 0; i < 20; ++i) advance(0.05);
    EXPECT_EQ(atOnce + count(), 1000) << "late, but all of them";
}

TEST_F(SocketsTest, GivesManyWhoFloodItNoMoreThanOne) {
    platform::Bytes flood;
    const auto message = client::encodeFrame(client::encodeClientMessage("{\"route\":\"a\"}"));
    for (int i = 0; i < 1000; ++i) flood += message;
    std::vector<std::unique_ptr<Socket>> sockets;
    for (int i = 0; i < 10; ++i) {
        sockets.push_back(connect(server.ports.game));
        write(*sockets.back(), flood);
    }
    for (int i = 0; i < 20; ++i) advance(0.05);
    int answers = 0;
    for (const auto& socket : sockets) {
        while (!socket->next().is_null()) ++answers;
    }
    EXPECT_GT(answers, 1000);
    EXPECT_LT(answers, 4000);
}

}  // namespace server::test

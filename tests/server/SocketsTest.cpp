/*
 * Opens connections to the server's game, meta and chat ports and checks what each one hears, when
 * it is closed, and what that means for the others. A test takes a player from newPlayer or
 * comeBack, opens a line with connect, and sends through logIn, say or a raw write. Answers pile
 * up on the socket until next takes one or routes takes all, so an expectation covers only what
 * came since the last reading. Time stands still unless advance is called, which is why limits in
 * seconds and in messages can be checked exactly.
 */
#include <algorithm>
#include <array>

#include "platform/data/Random.h"
#include "tests/server/ServerTest.h"

namespace server::test {

using SocketsTest = ServerTest;

TEST_F(SocketsTest, LetsInWithATokenAndReturnsWhatCameTooEarly) {
    const json::object ann = newPlayer();
    post("addUsername", proof(ann, {{"username", "Ann"}}));
    for (const auto port : {server.ports.game, server.ports.meta, server.ports.chat}) {
        // Each round ends with a logout, which ends the token as well, so every port needs a
        // session of its own for the same account.
        const json::object player = comeBack(ann);
        const auto socket = connect(port);
        // An empty frame is answered with a pong even before the login.
        write(*socket, quill::encodeFrame({}));
        EXPECT_EQ(socket->routes(), "pong");
        // The refusal carries the message back as text, and the umlaut shows that characters
        // beyond ASCII survive the way there and back.
        say(*socket, {{"route", "getLatestCms"}, {"text", "\u00e4"}});
        const auto refused = socket->next();
        EXPECT_EQ(refused.at("route"), "access_denied");
        EXPECT_EQ(refused.at("rawMessage"), "{\"route\":\"getLatestCms\",\"text\":\"\u00e4\"}");

        // A wrong token doesn't cost the connection: the proper login follows on the same socket.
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
        // The welcome was already taken by next, so this is only what follows it: one message on
        // the game port, three on the meta port and none on the chat port.
        EXPECT_EQ(socket->routes(), port == server.ports.game ? "updateStatus"
                                    : port == server.ports.meta
                                        ? "syncPoints getDailyDealResult userStoreTrackingResult"
                                        : "");
        // An unknown route gets no answer at all. If it did, next would return that instead of the
        // content version asked for afterwards.
        say(*socket, {{"route", "nobody knows this"}});
        say(*socket, {{"route", "getLatestCms"}});
        EXPECT_EQ(socket->next().at("version"), "v1");
        // Logging out is silent and leaves the socket open, but the line is back where it was
        // before the login: the single answer heard belongs to the request after it.
        say(*socket, {{"route", "userLogout"}, {"clientId", "run1"}});
        say(*socket, {{"route", "getLatestCms"}});
        EXPECT_EQ(socket->routes(), "access_denied");
    }
}

// The last argument of logIn tells the runs of a client apart. Lines with the same one count as
// one device, whatever their port; a different one takes the account over, and all lines of the
// run before are told.
TEST_F(SocketsTest, KeepsAnAccountOnOneDevice) {
    const json::object player = newPlayer();
    const auto game = connect(server.ports.game);
    const auto meta = connect(server.ports.meta);
    logIn(*game, player, "old");
    logIn(*meta, player, "old");
    const auto again = connect(server.ports.game);
    logIn(*again, player, "old");
    EXPECT_EQ(game->routes(), "authenticated updateStatus") << "a reconnection is no other device";

    const auto newer = connect(server.ports.meta);
    logIn(*newer, player, "new");
    EXPECT_EQ(newer->routes(),
              "authenticated syncPoints getDailyDealResult userStoreTrackingResult");
    EXPECT_EQ(game->routes(), "loggedInOtherDevice");
    EXPECT_EQ(
        meta->routes(),
        "authenticated syncPoints getDailyDealResult userStoreTrackingResult loggedInOtherDevice");
    EXPECT_FALSE(meta->isClosed) << "it would only come back";

    // The run that was replaced can't win the account back by reconnecting. It gets the notice
    // instead of a welcome, and the newer device hears nothing of the attempt.
    const auto late = connect(server.ports.game);
    logIn(*late, player, "old");
    EXPECT_EQ(late->routes(), "loggedInOtherDevice") << "perhaps it never heard it";
    EXPECT_EQ(newer->routes(), "");
    // A run not seen before does take over, even on the same socket that was just turned away.
    logIn(*late, player, "old, begun anew");
    EXPECT_EQ(late->routes(), "authenticated updateStatus");
    EXPECT_EQ(newer->routes(), "loggedInOtherDevice");
}

// A client has one, and perhaps some that have died on the way.
TEST_F(SocketsTest, EndsTheOldestOfManyLines) {
    const json::object player = newPlayer();
    // This line is the oldest of the seven, but on another port. That it stays open shows that the
    // limit counts the lines of one port.
    const auto elsewhere = connect(server.ports.meta);
    logIn(*elsewhere, player);
    std::vector<std::unique_ptr<Socket>> lines;
    for (int i = 0; i < 6; ++i) {
        lines.push_back(connect(server.ports.game));
        logIn(*lines.back(), player);
    }
    std::string closed;
    // One character for each line, oldest first: of six, the first two are closed and four remain.
    for (const auto& line : lines) closed += line->isClosed ? 'x' : '-';
    EXPECT_EQ(closed, "xx----");
    EXPECT_FALSE(elsewhere->isClosed);
}

TEST_F(SocketsTest, EndsATokenWithTheSession) {
    const json::object player = newPlayer();
    // A second session of the same account, with its own token, which the logout of the first must
    // not touch.
    const json::object other = comeBack(player);
    const auto socket = connect(server.ports.meta);
    logIn(*socket, player);
    say(*socket, {{"route", "userLogout"}, {"clientId", "run1"}});
    // Drops the answers to the first login, so that the next reading holds only the reply to the
    // second.
    socket->routes();
    logIn(*socket, player);
    EXPECT_EQ(socket->routes(), "bad_token");
    EXPECT_EQ(post("getSettings", proof(player)), "access_denied");
    EXPECT_NE(post("getSettings", proof(other)), "access_denied") << "on another device";
    // A new password ends all that others may have got hold of.
    const json::object secured =
        post("submitAuthV2", proof(other, {{"method", "update_password"}, {"pass", "my password"}}))
            .at("response")
            .as_object();
    // The session that set the password loses its old token too, and goes on with the one in the
    // response.
    EXPECT_EQ(post("getSettings", proof(other)), "access_denied");
    EXPECT_NE(post("getSettings", proof(secured)), "access_denied");
}

TEST_F(SocketsTest, KnowsAfterARestartWhichDeviceWasLeft) {
    const Folder folder;
    server.file = folder.path / "server.db";
    server.start();
    const json::object player = newPlayer();
    for (const char* run : {"old", "new"}) {
        const auto device = connect(server.ports.meta);
        logIn(*device, player, run);
    }
    // Starts again on the same file, so what is known of the two runs can only come from there.
    server.start();
    const auto left = connect(server.ports.meta);
    logIn(*left, player, "old");
    EXPECT_EQ(left->routes(), "loggedInOtherDevice");
    // The folder ends with this test body, before the fixture's server does, so the server has to
    // let go of its file first.
    server.stop();
}

// Whatever one client does, it costs that client's connection at most.
TEST_F(SocketsTest, CutsOffWhoMisbehaves) {
    const json::object player = newPlayer();
    const auto friendly = connect(server.ports.meta);
    logIn(*friendly, player);
    EXPECT_EQ(friendly->routes(),
              "authenticated syncPoints getDailyDealResult userStoreTrackingResult");

    const auto message = [](std::string_view text) {
        return quill::encodeFrame(quill::encodeClientMessage(text));
    };
    // The bytes are written without a login, then the given seconds pass before the check. The
    // same input with 28 and with 32 seconds pins the patience of the server between the two; rows
    // with 0 must be cut off at once.
    const struct {
        const char* name;
        platform::Bytes bytes;
        double seconds;
        bool isCutOff;
    } rows[] = {
        {"no DEFLATE", quill::encodeFrame("hello"), 0, true},
        {"no JSON", message("{\"route\":"), 0, true},
        {"no object", message("[1]"), 0, true},
        {"far too deep", message("{\"route\":" + std::string(100'000, '[')), 0, true},
        {"a huge frame", std::string("\xff\xff\xff\xff", 4), 0, true},
        {"a frame beyond the limit", std::string("\x01\x00\x10\x00", 4), 0, true},
        {"a frame that swells", message(std::string(9 << 20, ' ') + "{}"), 0, true},
        {"half a length", std::string("\x05\x00", 2), 32, true},
        {"half a message", message("{\"route\":\"x\"}").substr(0, 9), 32, true},
        {"half a message for a while", message("{\"route\":\"x\"}").substr(0, 9), 28, false},
        {"a long frame before the login", std::string("\x01\x00\x01\x00", 4), 0, true},
        {"silence before the login", "", 32, true},
        {"silence for a while", "", 28, false},
        {"no route", message("{}"), 0, false},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        const auto socket = connect(server.ports.game);
        write(*socket, row.bytes);
        for (int second = 0; second < row.seconds; ++second) {
            // Holds at second 0 of each row that waits, since none lasts 60 seconds.
            if (second % 60 == 0) write(*friendly, quill::encodeFrame({}));
            advance(1);
        }
        EXPECT_EQ(socket->isClosed, row.isCutOff);
        // Takes away the pong, if there was one, so that the next reading holds only the answer to
        // the request.
        friendly->routes();
        say(*friendly, {{"route", "getLatestCms"}});
        EXPECT_EQ(friendly->routes(), "latestCms");
    }
}

TEST_F(SocketsTest, LetsPlayersBeSilentForLong) {
    const auto socket = connect(server.ports.game);
    logIn(*socket, newPlayer());
    // After a login the patience is far longer than the half minute before it: 11 silent minutes
    // are fine, 16 are too many.
    for (int minute = 0; minute < 11; ++minute) advance(60);
    EXPECT_FALSE(socket->isClosed);
    for (int minute = 0; minute < 5; ++minute) advance(60);
    EXPECT_TRUE(socket->isClosed);
}

TEST_F(SocketsTest, CutsOffWhoReadsNothing) {
    const auto socket = connect(server.ports.game);
    // With an empty listener the client takes in nothing, so the answers pile up on the side of
    // the server.
    socket->connection->listen({});
    const auto isCutOff = [&] { return server.log().find("doesn't read") != std::string::npos; };
    // Each comes back whole, and nearly as long.
    const json::object message = {{"route", platform::secretText(50'000)}};
    for (int i = 0; i < 200 && !isCutOff(); ++i) {
        say(*socket, message);
        advance(1);
    }
    EXPECT_TRUE(isCutOff());
}

// A match sends its messages in bursts, and must not pay for what others send.
TEST_F(SocketsTest, MakesWhoFloodsItWaitAndNobodyElse) {
    const auto message = quill::encodeFrame(quill::encodeClientMessage("{\"route\":\"a\"}"));
    platform::Bytes flood;
    for (int i = 0; i < 1000; ++i) flood += message;
    // Counts what is there now, as next returns null once nothing is left unread.
    const auto answers = [](Socket& socket) {
        int count = 0;
        while (!socket.next().is_null()) ++count;
        return count;
    };

    std::vector<std::unique_ptr<Socket>> strangers;
    for (int i = 0; i < 10; ++i) {
        strangers.push_back(connect(server.ports.meta));
        write(*strangers.back(), flood);
    }
    int atOnce = 0;
    for (const auto& stranger : strangers) atOnce += answers(*stranger);
    EXPECT_GT(atOnce, 200);
    EXPECT_LT(atOnce, 400) << "one address has one allowance";

    // A logged-in player has an allowance apart from that of the address: all 100 messages are
    // answered with no time passing, though the strangers have used theirs up.
    const auto player = connect(server.ports.meta);
    logIn(*player, newPlayer());
    EXPECT_EQ(player->routes(),
              "authenticated syncPoints getDailyDealResult userStoreTrackingResult")
        << "also at the address of who floods";
    for (int i = 0; i < 100; ++i) {
        say(*player, {{"route", "getLatestCms"}, {"text", std::string(500, 'x')}});
    }
    EXPECT_EQ(answers(*player), 100);

    // One second in steps of 0.05 lets through between 400 and 1000 more. Over 8,600 of the 10,000
    // are then still waiting for the 25 seconds below.
    for (int i = 0; i < 20; ++i) advance(0.05);
    int later = 0;
    for (const auto& stranger : strangers) later += answers(*stranger);
    EXPECT_GT(later, 400);
    EXPECT_LT(later, 1000);
    for (int i = 0; i < 500; ++i) advance(0.05);
    for (const auto& stranger : strangers) later += answers(*stranger);
    EXPECT_EQ(atOnce + later, 10'000) << "late, but all of them";
}

TEST_F(SocketsTest, KeepsRoomForShortMessages) {
    json::object player;
    // A length and most of a body that never gets completed, so the server has to keep all of it
    // while it waits.
    platform::Bytes half(quill::MAX_MESSAGE_SIZE - 100, 'x');
    half.insert(0, std::string("\x00\x00\x10\x00", 4));
    std::vector<std::unique_ptr<Socket>> greedy;
    const auto isCutOff = [](const auto& socket) { return socket->isClosed; };
    while (greedy.size() < 300 && std::ranges::none_of(greedy, isCutOff)) {
        // One account can't have as many lines.
        if (greedy.size() % 12 == 0) player = newPlayer();
        // Taking the ports in turn gives an account's 12 lines four on each port, as many as may
        // stay open. A fifth would close the oldest and end the loop for the wrong reason.
        const auto& ports = server.ports;
        greedy.push_back(
            connect(std::array{ports.game, ports.meta, ports.chat}[greedy.size() % 3]));
        logIn(*greedy.back(), player);
        write(*greedy.back(), half);
        advance(0.1);
    }
    EXPECT_GT(greedy.size(), 100);
    EXPECT_LT(greedy.size(), 300);
    // Once a greedy line has been cut off, a newcomer with short messages must still be served.
    const auto modest = connect(server.ports.game);
    logIn(*modest, player);
    EXPECT_EQ(modest->routes(), "authenticated updateStatus");
}

}  // namespace server::test

#include <fcntl.h>
#include <sys/socket.h>

#include <algorithm>

#include "tests/platform/net/NetworkFixture.h"

namespace platform::test {

namespace {

class RealNetworkTest : public NetworkTest {};

INSTANTIATE_TEST_SUITE_P(, RealNetworkTest, testing::Values("real"), networkName);

TEST_P(RealNetworkTest, FollowsRedirectsToHttpAddressesOnly) {
    const auto goal = serve([](const auto&, const HttpAnswer& answer) { answer({200, "moved"}); });
    const struct {
        std::string location;
        bool isFollowed;
    } rows[] = {{address(*goal), true}, {"file:///etc/passwd", false}};
    for (const auto& row : rows) {
        SCOPED_TRACE(row.location);
        const auto server = std::move(*network->listen("127.0.0.1", 0, [&](auto connection) {
            connection->write("HTTP/1.1 302 Found\r\nContent-Length: 0\r\nLocation: " +
                              row.location + "\r\n\r\n");
            connection->close();
        }));
        const auto reply = ask({.url = address(*server)});
        EXPECT_EQ(reply && reply->body == "moved", row.isFollowed);
        EXPECT_EQ(bool(reply), row.isFollowed);
    }
}

// It must not keep a player waiting, nor fill the memory.
TEST_P(RealNetworkTest, GivesUpAServerThatNeverComesToAnEnd) {
    const struct {
        const char* name;
        std::size_t bytesAtOnce;
        int everySoManyPolls;
    } rows[] = {{"silence", 0, 1}, {"a letter now and then", 1, 50}, {"more and more", 1 << 20, 1}};
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        const auto server = listen();
        std::optional<Result<HttpReply>> result;
        const auto call =
            network->request({.url = address(*server), .largestReply = 8 << 20, .patience = 1},
                             [&](const auto& reply) { result = reply; });
        ASSERT_TRUE(pollUntil([&] { return !accepted.empty(); }));
        Connection& connection = *accepted.back()->connection;
        connection.write("HTTP/1.1 200 OK\r\n\r\n");
        int polls = 0;
        ASSERT_TRUE(pollUntil([&] {
            if (++polls % row.everySoManyPolls == 0 && connection.unsent() == 0) {
                connection.write(Bytes(row.bytesAtOnce, 'x'));
            }
            return result.has_value();
        }));
        EXPECT_FALSE(*result);
        accepted.clear();
    }
}

// A browser that we open would else hold our ports and connections as long as it runs.
TEST_P(RealNetworkTest, ProgramsThatWeStartGetNoneOfItsSockets) {
    const auto listening = listen();
    const auto server = serve([](const auto&, const HttpAnswer& answer) { answer({}); });
    Peer client;
    connect(client, listening->port());
    ASSERT_TRUE(pollUntil([&] { return client.connected && accepted.size() == 1; }));
    ASSERT_TRUE(ask({.url = address(*server)}));
    int sockets = 0;
    for (int descriptor = 3; descriptor < 200; ++descriptor) {
        sockaddr_storage name{};
        socklen_t size = sizeof(name);
        const bool isSocket =
            getsockname(descriptor, reinterpret_cast<sockaddr*>(&name), &size) == 0;
        if (!isSocket || name.ss_family != AF_INET) continue;
        ++sockets;
        EXPECT_TRUE(fcntl(descriptor, F_GETFD) & FD_CLOEXEC) << descriptor;
    }
    EXPECT_GE(sockets, 6);
}

// Each attempt gets another port from the system: among so many, one mostly gets that of the
// missing server.
TEST_P(RealNetworkTest, WhoLooksForAMissingServerNeverFindsItself) {
    // Outgoing connections get even ports.
    const auto port = std::uint16_t(listen()->port() & ~1);
    for (int round = 0; round < 200; ++round) {
        std::vector<Peer> seekers(100);
        for (Peer& seeker : seekers) connect(seeker, port);
        const auto isRefused = [](const Peer& seeker) { return seeker.closed.has_value(); };
        ASSERT_TRUE(pollUntil([&] { return std::ranges::all_of(seekers, isRefused); }));
    }
}

}  // namespace

}  // namespace platform::test

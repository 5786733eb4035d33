/*
 * Takes connections over the loopback address through their whole life: coming about, carrying
 * bytes, closing, failing, and being destroyed inside a notice. The tests act and then poll the
 * network until a condition holds, or poll a bit longer to give an unwanted notice the chance to
 * show. A Peer gathers what its connection reports, and accepted holds the server's ends. The
 * tests written with TEST_P run for each entry of NETWORKS.
 */
#include <netdb.h>

#include <cerrno>
#include <thread>

#include "tests/platform/net/NetworkFixture.h"

namespace platform::test {

namespace {

INSTANTIATE_TEST_SUITE_P(, NetworkTest, NETWORKS, networkName);

// i * 7 alone would repeat every 256 bytes; i / 251 shifts it, so byte 0 is 0 but byte 256 is 1. A
// block that is lost, doubled or swapped therefore shows.
Bytes pattern(std::size_t size) {
    Bytes bytes(size, '\0');
    for (std::size_t i = 0; i < size; ++i) bytes[i] = char(i * 7 + i / 251);
    return bytes;
}

TEST_P(NetworkTest, CarriesBytesBothWaysAndSendsTheRestBeforeItCloses) {
    const auto listening = listen();
    Peer client;
    connect(client, listening->port(), "localhost");
    // Bytes written before the connection stands are dropped: the server later receives the
    // question and nothing else.
    client.connection->write("too early");
    EXPECT_FALSE(client.connection->isConnected());
    ASSERT_TRUE(pollUntil([&] { return client.connected && accepted.size() == 1; }));
    EXPECT_TRUE(client.connection->isConnected());
    Peer& server = *accepted[0];
    EXPECT_TRUE(server.connection->isConnected());

    const Bytes question = pattern(100'000);
    const Bytes answer = pattern(20'000'000);
    client.connection->write(question);
    ASSERT_TRUE(pollUntil([&] { return server.received.size() >= question.size(); }));
    EXPECT_TRUE(server.received == question);
    server.connection->write(answer);
    server.connection->close();
    EXPECT_FALSE(server.connection->isConnected());
    // Destroying the object after close() must not cut off the answer, which is large so that much
    // of it may still be waiting here.
    server.connection.reset();
    ASSERT_TRUE(pollUntil([&] { return client.closed.has_value(); }));
    EXPECT_TRUE(client.received == answer);
    // An empty text marks an orderly end, unlike the failures in the next test.
    EXPECT_EQ(client.closed->text, "");
    EXPECT_FALSE(client.connection->isConnected());
    EXPECT_EQ(client.connected, 1);
    // The side that closes gets no notice of it.
    EXPECT_FALSE(server.closed);
    client.connection->write("too late");
    pollABit();
}

TEST_P(NetworkTest, TellsWhyAConnectionDidNotComeAbout) {
    // The Listening is a temporary that dies at the end of this statement, which leaves a port
    // where nobody listens.
    const std::uint16_t closedPort = listen()->port();
    // The codes come from two sets: errno for the connection, the EAI values of getaddrinfo for
    // the name.
    const struct {
        const char* host;
        int code;
    } rows[] = {{"127.0.0.1", ECONNREFUSED}, {"nobody..invalid", EAI_NONAME}};
    for (const auto& row : rows) {
        SCOPED_TRACE(row.host);
        Peer client;
        connect(client, closedPort, row.host);
        // Failure is told by a later poll, not from inside connect, so a caller can finish its own
        // set-up first.
        EXPECT_FALSE(client.closed);
        ASSERT_TRUE(pollUntil([&] { return client.closed.has_value(); }));
        EXPECT_EQ(client.closed->code, row.code) << client.closed->text;
        EXPECT_NE(client.closed->text, "");
        EXPECT_EQ(client.connected, 0);
    }
}

TEST_P(NetworkTest, AnAbandonedConnectionIsSilent) {
    const auto listening = listen();
    Peer attempt;
    connect(attempt, listening->port());
    attempt.connection.reset();
    Peer open;
    connect(open, listening->port());
    ASSERT_TRUE(pollUntil([&] { return open.connected && !accepted.empty(); }));
    // The abandoned attempt may have reached the server too, so every accepted end writes. Nothing
    // polls before open is destroyed, so the news cannot have been delivered to it.
    for (const auto& server : accepted) server->connection->write("news");
    open.connection.reset();
    ASSERT_TRUE(pollUntil([&] { return accepted.back()->closed.has_value(); }));
    EXPECT_EQ(attempt.connected, 0);
    EXPECT_FALSE(attempt.closed);
    EXPECT_EQ(open.received, "");
    EXPECT_FALSE(open.closed);
}

TEST_P(NetworkTest, WritingToAPeerThatIsGoneDoesNoHarm) {
    const auto listening = listen();
    Peer client;
    connect(client, listening->port());
    ASSERT_TRUE(pollUntil([&] { return client.connected && accepted.size() == 1; }));
    accepted[0]->connection.reset();
    // The first write to a vanished peer can still succeed locally, and a later one meets the
    // reset. On POSIX systems that raises SIGPIPE, which would end the program if nothing held it
    // back.
    for (int i = 0; i < 3; ++i) client.connection->write("anybody there?");
    EXPECT_TRUE(pollUntil([&] { return client.closed.has_value(); }));
}

// Runs best with the address sanitiser.
TEST_P(NetworkTest, AnythingMayBeDestroyedInAnyNotice) {
    enum Notice { ACCEPTED, CONNECTED, RECEIVED, CLOSED };
    enum Victim { OWN_CONNECTION, LISTENING, NETWORK };
    for (const Notice notice : {ACCEPTED, CONNECTED, RECEIVED, CLOSED}) {
        for (const Victim victim : {OWN_CONNECTION, LISTENING, NETWORK}) {
            SCOPED_TRACE(testing::Message() << "notice " << notice << ", victim " << victim);
            std::unique_ptr<Connection> client, server;
            std::unique_ptr<Listening> listening;
            int notices = 0;
            // Each callback owns a copy of text, long enough to live on the heap. If the network
            // destroyed a callback while it runs, the check at its end would read freed memory.
            const auto hear = [&, text = std::string(100, 'x')](Notice now) {
                // Only the chosen notice counts, and only its first arrival destroys anything; a
                // repeat would raise notices to 2 and fail the test below.
                if (now != notice || ++notices > 1) return;
                if (victim == OWN_CONNECTION) (now == ACCEPTED ? server : client).reset();
                if (victim == LISTENING) listening.reset();
                if (victim == NETWORK) network.reset();
                EXPECT_EQ(text, std::string(100, 'x'));
            };
            listening = std::move(*network->listen("127.0.0.1", 0, [&, hear](auto connection) {
                server = std::move(connection);
                // Writing and closing right away lets the client go through connected, received
                // and closed without further help.
                server->write("hello");
                server->close();
                hear(ACCEPTED);
            }));
            client = network->connect(
                "127.0.0.1", listening->port(),
                {[hear] { hear(CONNECTED); }, [hear](BytesView) { hear(RECEIVED); },
                 [hear](const Error&) { hear(CLOSED); }});
            EXPECT_TRUE(pollUntil([&] { return notices > 0; }));
            pollABit();
            EXPECT_EQ(notices, 1);
            // When the network was the victim, these objects have outlived it, and destroying them
            // now must still work.
            client.reset();
            server.reset();
            listening.reset();
            if (!network) network = make();
        }
    }
}

TEST_P(NetworkTest, BytesWaitWithTheirSenderWhileThePeerReadsNothing) {
    const auto listening = listen();
    Peer client;
    // Without listeners the client takes nothing in, so the system's buffers fill up and the rest
    // stays with the server.
    client.connection = network->connect("127.0.0.1", listening->port(), {});
    ASSERT_TRUE(pollUntil([&] { return accepted.size() == 1; }));
    Connection& server = *accepted[0]->connection;
    const Bytes bytes = pattern(1'000'000);
    std::size_t written = 0;
    // The system swallows an unknown amount first, so this writes until 3 million bytes wait, but
    // stops after 64 writes at the latest.
    for (; written < 64 * bytes.size() && server.unsent() < 3 * bytes.size();
         written += bytes.size()) {
        server.write(bytes);
        network->poll();
    }
    EXPECT_GE(server.unsent(), 3 * bytes.size());
    client.connection->listen(client.listener());
    ASSERT_TRUE(pollUntil([&] { return client.received.size() >= written; }));
    EXPECT_EQ(server.unsent(), 0u);
    EXPECT_EQ(client.received.substr(written - bytes.size()), bytes);
}

TEST_P(NetworkTest, APortBelongsToOneUntilItIsClosed) {
    auto listening = listen();
    const std::uint16_t port = listening->port();
    EXPECT_EQ(network->listen("127.0.0.1", port, [](auto) {}).error().code, EADDRINUSE);
    EXPECT_FALSE(network->listen("no address", 0, [](auto) {}));
    Peer client;
    connect(client, port);
    ASSERT_TRUE(pollUntil([&] { return client.connected && accepted.size() == 1; }));

    listening.reset();
    client.connection->write("still here");
    EXPECT_TRUE(pollUntil([&] { return accepted[0]->received == "still here"; }));
    // The port is free again although a connection accepted through it is still open.
    EXPECT_TRUE(network->listen("127.0.0.1", port, [](auto) {}));
}

TEST_P(NetworkTest, AnotherThreadWakesAWaitingPoll) {
    // A plain bool will do as long as posted functions run in the thread that polls.
    bool called = false;
    std::thread other([&] { network->post([&] { called = true; }); });
    const auto start = std::chrono::steady_clock::now();
    while (!called) network->poll(std::chrono::seconds(20));
    // The poll may wait 20 seconds, so ending within 10 shows that the post woke it and not the
    // timeout.
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(10));
    other.join();
}

}  // namespace

}  // namespace platform::test

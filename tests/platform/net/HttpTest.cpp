/*
 * Sets the HTTP client and server against each other, and each of them against hand-written bytes
 * on a plain connection, which allows broken, endless and slow traffic. serve takes a handler and,
 * where a test needs them, limits; serveRaw stands in for a server with a fixed text; ask sends
 * one request and returns its result. A handler may answer at once or keep the HttpAnswer and use
 * it later, and several tests rest on that. Everything runs in one thread, driven by polling.
 */
#include <algorithm>

#include "tests/platform/net/NetworkFixture.h"

namespace platform::test {

namespace {

class HttpTest : public NetworkTest {
protected:
    /// Answers every connection with the text and closes it.
    std::unique_ptr<Listening> serveRaw(const std::string& text) {
        return std::move(*network->listen("127.0.0.1", 0, [this, text](auto connection) {
            accepted.push_back(std::make_unique<Peer>());
            // The Peer lies on the heap, so this reference, which the callback below keeps, stays
            // valid when accepted grows.
            Peer& peer = *accepted.back();
            peer.connection = std::move(connection);
            peer.connection->listen({.received = [&peer, text](BytesView bytes) {
                peer.received += bytes;
                // The request may come in pieces. It is complete at the blank line, as the
                // requests sent here have no body.
                if (!peer.received.ends_with("\r\n\r\n")) return;
                peer.connection->write(text);
                peer.connection->close();
            }});
        }));
    }
};

INSTANTIATE_TEST_SUITE_P(, HttpTest, NETWORKS, networkName);

TEST_P(HttpTest, CarriesRawBodiesBothWaysWhateverTheStatus) {
    const auto server = serve([](const HttpRequest& request, const HttpAnswer& answer) {
        // The test picks the status through the address: "/api/get.php?status=404" gives 404.
        const int status = std::stoi(request.url.substr(request.url.find('=') + 1));
        answer({status, request.method + request.body, "text/x-test"});
        // A second answer to the same request must be ignored; the client would otherwise see a
        // stray reply.
        answer({200, "only the first counts"});
    });
    Bytes body(300'000, '\0');
    // As 31 is odd, the bytes run through all 256 values, zero and line ends included, so any
    // treatment of the body as text would show.
    for (std::size_t i = 0; i < body.size(); ++i) body[i] = char(i * 31);
    const struct {
        const char* method;
        int status;
        Bytes body;
    } rows[] = {{"GET", 200, ""},
                {"POST", 200, body},
                {"POST", 200, ""},
                {"GET", 404, ""},
                {"POST", 500, body}};
    for (const auto& row : rows) {
        SCOPED_TRACE(testing::Message() << row.method << " " << row.status);
        const auto path = "/api/get.php?status=" + std::to_string(row.status);
        const auto reply = ask({row.method, address(*server, path), row.body});
        ASSERT_TRUE(reply) << reply.error().text;
        EXPECT_EQ(reply->status, row.status);
        EXPECT_TRUE(reply->body == row.method + row.body);
        EXPECT_EQ(reply->contentType, "text/x-test");
    }
}

TEST_P(HttpTest, AnswersManyRequestsInAnyOrder) {
    std::vector<std::pair<std::string, HttpAnswer>> waiting;
    const auto server = serve([&](const HttpRequest& request, HttpAnswer answer) {
        // Nothing is answered yet, so all 200 requests have to be open at the same time; a client
        // that waited for one reply before asking again would get stuck here.
        waiting.emplace_back(request.url, std::move(answer));
    });
    constexpr std::size_t COUNT = 200;
    std::vector<std::string> replies(COUNT);
    std::vector<std::unique_ptr<HttpCall>> calls;
    for (std::size_t i = 0; i < COUNT; ++i) {
        calls.push_back(network->request({.url = address(*server, "/" + std::to_string(i))},
                                         [&, i](const Result<HttpReply>& reply) {
                                             replies[i] = reply ? reply->body : "error";
                                         }));
    }
    ASSERT_TRUE(pollUntil([&] { return waiting.size() == COUNT; }));
    // Destroying a call cancels it. The server still answers its request, but the reply must reach
    // nobody.
    calls[7].reset();
    std::reverse(waiting.begin(), waiting.end());
    // The answers go out in reverse, each carrying its own address, so a reply handed to the wrong
    // call shows below.
    for (const auto& [url, answer] : waiting) answer({200, url});
    // Every reply that comes fills its place, a failure with "error", so the one that stays empty
    // is number 7.
    ASSERT_TRUE(pollUntil([&] { return std::count(replies.begin(), replies.end(), "") == 1; }));
    pollABit();
    for (std::size_t i = 0; i < COUNT; ++i) {
        EXPECT_EQ(replies[i], i == 7 ? "" : "/" + std::to_string(i));
    }
}

TEST_P(HttpTest, TellsHowFarAReplyIs) {
    const Bytes file(5'000'000, 'f');
    const auto server = serve([&](const auto&, const HttpAnswer& answer) { answer({200, file}); });
    std::vector<std::int64_t> steps;
    bool finished = false;
    const auto call = network->request(
        {.url = address(*server)}, [&](const auto&) { finished = true; },
        [&](std::int64_t received, std::int64_t expected) {
            EXPECT_FALSE(finished);
            // The full size is known from the first step on, as the reply announces its length.
            EXPECT_EQ(expected, std::int64_t(file.size()));
            steps.push_back(received);
        });
    ASSERT_TRUE(pollUntil([&] { return finished; }));
    ASSERT_FALSE(steps.empty());
    EXPECT_TRUE(std::is_sorted(steps.begin(), steps.end()));
    EXPECT_EQ(steps.back(), std::int64_t(file.size()));
}

TEST_P(HttpTest, ABrokenReplyIsAnError) {
    // The first three rows end a body in the three ways HTTP/1.1 allows: by length, by the end of
    // the connection, and by a chunk of size 0. The other rows stop too early or are no HTTP; the
    // fourth, for example, promises 5 bytes and closes after 4. A reply cut short must not pass
    // for a whole one.
    const struct {
        const char* text;
        const char* body;  // none: an error
    } rows[] = {
        {"HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\nfour", "four"},
        {"HTTP/1.1 200 OK\r\n\r\nuntil the end", "until the end"},
        {"HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n4\r\nfour\r\n0\r\n\r\n", "four"},
        {"HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nfour", nullptr},
        {"HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n4\r\nfour\r\n", nullptr},
        {"HTTP/1.1 200 OK\r\nContent-Length: 999999999999999\r\n\r\nfour", nullptr},
        {"HTTP/1.1 200 OK\r\nContent-Le", nullptr},
        {"", nullptr},
        {"no HTTP at all", nullptr},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.text);
        const auto server = serveRaw(row.text);
        const auto reply = ask({.url = address(*server)});
        EXPECT_EQ(bool(reply), row.body != nullptr);
        if (reply && row.body) {
            EXPECT_EQ(reply->body, row.body);
        }
    }
}

TEST_P(HttpTest, AsksOnlyHttpAddressesThatExist) {
    // The listener is gone after this statement, so the address is well formed but nobody answers
    // there.
    const std::string closed = address(*listen());
    // c_str() gives all entries the type const char*; a braced list in a range-based for needs a
    // single type.
    for (const std::string url : {"file:///etc/hostname", "ftp://127.0.0.1/", "http://", "",
                                  "http://nobody..invalid/", closed.c_str()}) {
        SCOPED_TRACE(url);
        const auto reply = ask({.url = url});
        ASSERT_FALSE(reply);
        EXPECT_NE(reply.error().text, "nothing came");
    }
}

TEST_P(HttpTest, ACallOrItsServerMayBeDestroyedInItsNotices) {
    for (const std::string victim : {"call in progress", "call at its end", "server", "network"}) {
        SCOPED_TRACE(victim);
        std::unique_ptr<Listening> server;
        std::unique_ptr<HttpCall> call;
        int notices = 0;
        server = serve([&](const auto&, const HttpAnswer& answer) {
            // The handler's own server goes away before the answer is given, so the answer must
            // cope with that, and the call must still get exactly one final notice.
            if (victim == "server") server.reset();
            answer({200, Bytes(1000, 'x')});
        });
        call = network->request(
            {.url = address(*server)},
            [&, text = std::string(100, 'x')](const auto&) {
                ++notices;
                if (victim == "network") network.reset();
                // The call is destroyed inside its final notice for every victim, even when the
                // network has just gone before it.
                call.reset();
                EXPECT_EQ(text, std::string(100, 'x'));
            },
            [&, text = std::string(100, 'x')](auto, auto) {
                if (victim != "call in progress") return;
                ++notices;
                // After this no final notice may follow: it would raise notices to 2.
                call.reset();
                EXPECT_EQ(text, std::string(100, 'x'));
            });
        EXPECT_TRUE(pollUntil([&] { return notices > 0; }));
        pollABit();
        EXPECT_EQ(notices, 1);
        server.reset();
        if (!network) network = make();
    }
}

// Each bad request gets an error status and loses its connection, while the server goes on serving
// others.
TEST_P(HttpTest, ABadRequestCostsOnlyItsOwnConnection) {
    int handled = 0;
    const auto server = serve(
        [&](const auto&, const HttpAnswer& answer) {
            ++handled;
            answer({200, "fine"});
        },
        {.bodyBytes = 1000, .headerBytes = 100'000});
    // Limits are 1000 bytes of body and 100,000 of header. The long header exceeds its limit
    // without ever ending, so the server may not wait for the blank line. The long line stays
    // below that limit with 70,000 bytes and is refused all the same. A length of 1001 is refused
    // before any body comes, and chunks, which announce no total, are counted: 7d0 is hexadecimal
    // for 2000.
    const struct {
        const char* name;
        std::string text;
        const char* reply;
    } rows[] = {
        {"rubbish", std::string(2000, '\1') + "\r\n\r\n", "HTTP/1.1 4"},
        {"no path", "GET file HTTP/1.1\r\n\r\n", "HTTP/1.1 400 "},
        {"long header", "GET / HTTP/1.1\r\nX: " + std::string(100'100, 'x'), "HTTP/1.1 431 "},
        {"long line", "GET / HTTP/1.1\r\nX: " + std::string(70'000, 'x') + "\r\n\r\n",
         "HTTP/1.1 431 "},
        {"long body", "POST / HTTP/1.1\r\nContent-Length: 1001\r\n\r\n", "HTTP/1.1 413 "},
        {"endless chunks",
         "POST / HTTP/1.1\r\nTransfer-Encoding: chunked\r\n\r\n7d0\r\n" + std::string(2000, 'x'),
         "HTTP/1.1 413 "},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        Peer client;
        connect(client, server->port());
        ASSERT_TRUE(pollUntil([&] { return client.connected > 0; }));
        client.connection->write(row.text);
        ASSERT_TRUE(pollUntil([&] { return client.closed.has_value(); }));
        EXPECT_TRUE(client.received.starts_with(row.reply)) << client.received;
    }
    EXPECT_EQ(handled, 0);
    // Exactly 1000 bytes are still allowed, so the limit itself is included.
    const auto reply = ask({.method = "POST", .url = address(*server), .body = Bytes(1000, 'x')});
    EXPECT_TRUE(reply && reply->body == "fine");
}

TEST_P(HttpTest, UnfinishedRequestsLeaveRoomForShortOnes) {
    const auto server = serve(
        [](const auto&, const HttpAnswer& answer) {
            answer({200, "fine"});
        },
        {.unfinishedBytes = 100'000});
    Peer greedy[3];
    for (Peer& client : greedy) {
        connect(client, server->port());
        ASSERT_TRUE(pollUntil([&] { return client.connected > 0; }));
        // Each client sends 40,000 of the 50,000 bytes it promised and so keeps its request
        // unfinished. Two of them hold about 80,000 of the 100,000 allowed; the third would make
        // it 120,000 and gets the 503.
        client.connection->write("POST / HTTP/1.1\r\nContent-Length: 50000\r\n\r\n" +
                                 Bytes(40'000, 'x'));
        // Lets the server take in this client's bytes before the next one comes, so that the third
        // is the one to exceed the limit.
        pollABit();
    }
    EXPECT_TRUE(pollUntil([&] { return greedy[2].closed.has_value(); }));
    EXPECT_TRUE(greedy[2].received.starts_with("HTTP/1.1 503 ")) << greedy[2].received;
    EXPECT_FALSE(greedy[1].closed);
    // 1000 bytes more still fit beside the 80,000, so a short request gets through.
    const auto reply = ask({.method = "POST", .url = address(*server), .body = Bytes(1000, 'x')});
    EXPECT_TRUE(reply && reply->body == "fine");
    // The last 10,000 bytes complete the second request: being near the limit has not cost it its
    // place.
    greedy[1].connection->write(Bytes(10'000, 'x'));
    EXPECT_TRUE(pollUntil([&] { return greedy[1].received.ends_with("fine"); }));
}

// The limit of one second is for a peer that is slow to send its request or to take its reply. A
// handler that is slow to answer does not count against its client.
TEST_P(HttpTest, OnlyAPeerThatTakesTooLongIsClosed) {
    const Bytes file(30'000'000, 'f');
    HttpAnswer late;
    const auto server = serve(
        [&](const HttpRequest& request, HttpAnswer answer) {
            if (request.url == "/file") return answer({200, file});
            late = std::move(answer);
        },
        {.wholeRequest = std::chrono::seconds(1)});
    // Waits for the connection before it writes, as earlier bytes would be dropped. The ASSERT
    // leaves only this lambda, which must return void for it.
    const auto send = [&](Peer& client, BytesView text) {
        connect(client, server->port());
        ASSERT_TRUE(pollUntil([&] { return client.connected > 0; }));
        client.connection->write(text);
    };
    Peer patient, deaf;
    send(patient, "GET /late HTTP/1.1\r\n\r\n");
    send(deaf, "GET /file HTTP/1.1\r\n\r\n");
    // From here on this client reads nothing, so most of its 30 million bytes stay with the
    // server.
    deaf.connection->listen({});
    // The second round gives the server the time to see that nobody reads the file.
    for (int round = 0; round < 2; ++round) {
        // They stall at three stages: before the first byte, within the header, and within the
        // body, with 4 of 100 bytes sent.
        Peer slow[3];
        send(slow[0], "");
        send(slow[1], "GET / HTTP/1.1\r\n");
        send(slow[2], "POST / HTTP/1.1\r\nContent-Length: 100\r\n\r\nhalf");
        for (const Peer& client : slow) {
            EXPECT_TRUE(pollUntil([&] { return client.closed.has_value(); }));
        }
    }
    // The client has to read again to learn that it was closed; it then finds fewer bytes than the
    // file has.
    deaf.connection->listen(deaf.listener());
    EXPECT_TRUE(pollUntil([&] { return deaf.closed.has_value(); }));
    EXPECT_LT(deaf.received.size(), file.size());
    EXPECT_FALSE(patient.closed);
    // Two rounds of timeouts have passed, so this request is well beyond one second old, and its
    // answer must still arrive.
    late({200, "at last"});
    EXPECT_TRUE(pollUntil([&] { return patient.received.ends_with("at last"); }));
}

// A client could ask for large files again and again without reading them, and each reply would
// pile up in the server's memory. So the next request has to wait until the earlier reply is on
// its way out.
TEST_P(HttpTest, WhoReadsNoReplyGetsNoFurtherOnes) {
    const Bytes file(30'000'000, 'f');
    int handled = 0;
    const auto server = serve([&](const auto&, const HttpAnswer& answer) {
        ++handled;
        answer({200, file});
    });
    Peer deaf;
    connect(deaf, server->port());
    ASSERT_TRUE(pollUntil([&] { return deaf.connected > 0; }));
    deaf.connection->listen({});
    for (int i = 0; i < 5; ++i) {
        deaf.connection->write("GET / HTTP/1.1\r\n\r\n");
        pollABit();
    }
    // Five requests were written, but the handler ran for the first one only, as its reply was
    // still unread.
    EXPECT_EQ(handled, 1);
    deaf.connection->listen(deaf.listener());
    EXPECT_TRUE(pollUntil([&] { return deaf.closed.has_value(); }));
    EXPECT_TRUE(deaf.received.ends_with(file)) << "what it has asked for still comes";
}

TEST_P(HttpTest, OneConnectionCarriesRequestAfterRequest) {
    const auto server = serve([](const HttpRequest& request, const HttpAnswer& answer) {
        answer({200, request.url + request.body});
    });
    Peer client;
    connect(client, server->port());
    ASSERT_TRUE(pollUntil([&] { return client.connected > 0; }));
    for (const std::string path : {"/1", "/2", "/3"}) {
        // Cleared so that the check below can match only the reply to the current request.
        client.received.clear();
        // The header promises 4 bytes but only "bo" comes with it. The poll in between makes the
        // server meet a body in two pieces, and it must answer after the second.
        client.connection->write("POST " + path + " HTTP/1.1\r\nContent-Length: 4\r\n\r\nbo");
        pollABit();
        client.connection->write("dy");
        EXPECT_TRUE(pollUntil([&] { return client.received.ends_with(path + "body"); }));
    }
    // The parser has a weak spot at an empty body in chunks that comes in pieces.
    client.connection->write("POST /chunks HTTP/1.1\r\nTransfer-Encoding: chunked\r\n\r\n0\r\n");
    // The blank line that ends the chunks comes as two separate bytes, with a poll before each so
    // that they are not joined on the way.
    for (const char* end : {"\r", "\n"}) {
        pollABit();
        client.connection->write(end);
    }
    // The body is empty, so the reply consists of the path alone.
    EXPECT_TRUE(pollUntil([&] { return client.received.ends_with("/chunks"); }));
    // The same connection still works after the chunks. The header asks the server to close it,
    // which may happen only after the reply has gone out.
    client.connection->write("GET /4 HTTP/1.1\r\nConnection: close\r\n\r\n");
    EXPECT_TRUE(pollUntil([&] { return client.closed.has_value(); }));
    EXPECT_TRUE(client.received.ends_with("/4"));
}

}  // namespace

}  // namespace platform::test

#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "platform/net/Network.h"
#include "tests/support/network/MemoryNetwork.h"

namespace platform::test {

/// One end of a connection and all that it was told.
struct Peer {
    std::unique_ptr<Connection> connection;
    int connected = 0;
    Bytes received;
    std::optional<Error> closed;

    ConnectionListener listener() {
        return {[this] { ++connected; }, [this](BytesView bytes) { received += bytes; },
                [this](const Error& error) { closed = error; }};
    }
};

// The networks on which every test runs.
inline const auto NETWORKS = testing::Values("memory", "real");
inline std::string networkName(const testing::TestParamInfo<const char*>& info) {
    return info.param;
}

/// What holds for the real network and for the one in memory alike.
class NetworkTest : public testing::TestWithParam<const char*> {
protected:
    static std::unique_ptr<Network> make() {
        if (std::string(GetParam()) == "memory") return std::make_unique<MemoryNetwork>();
        return makeNetwork();
    }

    std::unique_ptr<Network> network = make();
    std::vector<std::unique_ptr<Peer>> accepted;

    template <class Condition>
    bool pollUntil(Condition isTrue) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!isTrue() && std::chrono::steady_clock::now() < end) {
            if (network) network->poll(std::chrono::milliseconds(5));
        }
        return isTrue();
    }
    /// Long enough for what must not come.
    void pollABit() {
        for (int i = 0; i < 10 && network; ++i) network->poll(std::chrono::milliseconds(2));
    }

    std::unique_ptr<Listening> listen() {
        auto listening = network->listen("127.0.0.1", 0, [this](auto connection) {
            accepted.push_back(std::make_unique<Peer>());
            accepted.back()->connection = std::move(connection);
            accepted.back()->connection->listen(accepted.back()->listener());
        });
        return std::move(*listening);
    }
    void connect(Peer& peer, std::uint16_t port, const std::string& host = "127.0.0.1") {
        peer.connection = network->connect(host, port, peer.listener());
    }

    std::unique_ptr<Listening> serve(HttpHandler handler, HttpLimits limits = {}) {
        return std::move(*network->serveHttp("127.0.0.1", 0, std::move(handler), limits));
    }
    static std::string address(const Listening& listening, const std::string& path = "/") {
        return "http://127.0.0.1:" + std::to_string(listening.port()) + path;
    }
    /// Asks and waits for the reply.
    Result<HttpReply> ask(HttpRequest request) {
        std::optional<Result<HttpReply>> result;
        const auto call = network->request(std::move(request),
                                           [&](const Result<HttpReply>& reply) { result = reply; });
        EXPECT_FALSE(result) << "answered inside of request()";
        pollUntil([&] { return result.has_value(); });
        return result.value_or(Error{"nothing came"});
    }
};

}  // namespace platform::test

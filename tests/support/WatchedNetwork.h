/*
 * Stands between a client and its network and notes each connection attempt on the way. It maps
 * itself as the network in the client's injector, then hands all calls on to the client's own
 * network. It must live as long as anything that got it from there.
 */
#pragma once

#include <memory>
#include <string>
#include <utility>

#include "tests/support/Client.h"

namespace test {

/// The client's network, which also writes down when and to which port the client connects. To be
/// made before whatever connects.
class WatchedNetwork : public platform::Network {
public:
    explicit WatchedNetwork(Client& client) : client_(client) {
        client.injector.mapInstance<platform::Network>(*this);
    }

    /// "80@0 8089@1500 ": the port, and milliseconds since the start.
    std::string attempts() { return std::exchange(attempts_, {}); }

    // Calls the client's network member and not the injector's, which would lead back here. The
    // note is made before connecting, so attempts that fail are listed too.
    std::unique_ptr<platform::Connection> connect(const std::string& host, std::uint16_t port,
                                                  platform::ConnectionListener listener) override {
        attempts_ += std::to_string(port) + "@" + std::to_string(client_.clock.elapsed()) + " ";
        return client_.network.connect(host, port, std::move(listener));
    }
    // Requests leave no note: the attempts show connections only.
    std::unique_ptr<platform::HttpCall> request(platform::HttpRequest request,
                                                platform::HttpCallback callback,
                                                platform::HttpProgress progress) override {
        return client_.network.request(std::move(request), std::move(callback),
                                       std::move(progress));
    }
    platform::Result<std::unique_ptr<platform::Listening>> listen(
        const std::string& address, std::uint16_t port,
        std::function<void(std::unique_ptr<platform::Connection>)> accepted) override {
        return client_.network.listen(address, port, std::move(accepted));
    }
    platform::Result<std::unique_ptr<platform::Listening>> serveHttp(
        const std::string& address, std::uint16_t port, platform::HttpHandler handler,
        platform::HttpLimits limits) override {
        return client_.network.serveHttp(address, port, std::move(handler), limits);
    }
    void poll(std::chrono::milliseconds longest) override { client_.network.poll(longest); }
    void post(std::function<void()> function) override {
        client_.network.post(std::move(function));
    }

private:
    Client& client_;
    // Emptied by each call of attempts(), while the times go on counting from the same start.
    std::string attempts_;
};

}  // namespace test

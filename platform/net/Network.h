#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "platform/net/Connection.h"
#include "platform/net/Http.h"

namespace platform {

/// An open port. Destroying it closes the port, not the connections that came through it.
class Listening {
public:
    virtual ~Listening() = default;
    virtual std::uint16_t port() const = 0;
};

/// Limits of a server against peers that send too much or too slowly.
struct HttpLimits {
    std::size_t bodyBytes = 1 << 20;
    std::size_t headerBytes = 8 << 10;
    std::chrono::seconds wholeRequest{30};
    /// Of all unfinished requests together. Beyond it only short ones are heard.
    std::size_t unfinishedBytes = 256 << 20;
    /// Of all replies together that wait to be read. Beyond it nobody may take long to read.
    std::size_t unreadBytes = 256 << 20;
};

/// TCP and HTTP, as client and as server. Everything happens on the one thread that calls poll(),
/// and every callback comes from there.
class Network {
public:
    virtual ~Network() = default;

    virtual std::unique_ptr<Connection> connect(const std::string& host, std::uint16_t port,
                                                ConnectionListener listener) = 0;

    /// The reply comes whatever its status; an error means that there was none.
    virtual std::unique_ptr<HttpCall> request(HttpRequest request, HttpCallback callback,
                                              HttpProgress progress = {}) = 0;

    /// Port 0 takes any free one.
    virtual Result<std::unique_ptr<Listening>> listen(
        const std::string& address, std::uint16_t port,
        std::function<void(std::unique_ptr<Connection>)> accepted) = 0;
    /// Destroying what this returns ends the connections too, and the handler isn't called again.
    virtual Result<std::unique_ptr<Listening>> serveHttp(const std::string& address,
                                                         std::uint16_t port, HttpHandler handler,
                                                         HttpLimits limits = {}) = 0;

    /// Handles what has happened since the last call; waits up to `longest` for something to
    /// happen.
    virtual void poll(std::chrono::milliseconds longest = {}) = 0;
    /// Runs the function in poll(); the one call that any thread may make.
    virtual void post(std::function<void()> function) = 0;
};

/// The real network.
std::unique_ptr<Network> makeNetwork();

}  // namespace platform

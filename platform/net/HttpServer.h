#pragma once

#include <chrono>
#include <cstdint>
#include <map>
#include <memory>

#include "platform/net/Connection.h"
#include "platform/net/Http.h"
#include "platform/net/Network.h"

namespace platform {

/// Speaks HTTP with the peers of one port, over the connections of any network. Its end closes
/// them.
class HttpServer {
public:
    HttpServer(HttpHandler handler, HttpLimits limits);
    ~HttpServer();
    HttpServer(const HttpServer&) = delete;
    HttpServer& operator=(const HttpServer&) = delete;

    void accept(std::unique_ptr<Connection> connection);
    /// Ends the connections whose peer takes too long to ask, or to read the reply. To be called
    /// every CHECK_INTERVAL.
    void endLate();
    static constexpr std::chrono::milliseconds CHECK_INTERVAL{250};

private:
    class Session;

    // Shared, since its call may end the server.
    std::shared_ptr<const HttpHandler> handler_;
    HttpLimits limits_;
    std::size_t unfinished_ = 0;
    std::size_t unread_ = 0;
    std::uint64_t count_ = 0;
    std::map<std::uint64_t, std::shared_ptr<Session>> sessions_;  // as they came
};

}  // namespace platform

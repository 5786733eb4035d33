#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <string>

#include "platform/data/Bytes.h"
#include "platform/data/Result.h"

namespace platform {

/// Far more than any file of the game; a server that sends more is broken.
inline constexpr std::size_t LARGEST_HTTP_REPLY = 64 << 20;

struct HttpRequest {
    std::string method = "GET";
    /// The whole address for a client; path and query, beginning with "/", for a server.
    std::string url;
    Bytes body;

    // When a client gives up: at a longer reply, and after so many seconds in which next to nothing
    // came.
    std::size_t largestReply = LARGEST_HTTP_REPLY;
    int patience = 120;

    /// For a server: who asks, as Connection::peer() says.
    std::string peer;
};

struct HttpReply {
    int status = 200;
    Bytes body;
    std::string contentType = "application/json";
};

using HttpCallback = std::function<void(const Result<HttpReply>&)>;
/// `expected` is 0 when the server doesn't say how long the reply is.
using HttpProgress = std::function<void(std::int64_t received, std::int64_t expected)>;

/// A request on its way. Destroying it gives the request up; the callback then never comes.
class HttpCall {
public:
    virtual ~HttpCall() = default;
};

/// Answers one request, now or later, on the thread of the network; only the first call counts.
using HttpAnswer = std::function<void(HttpReply)>;
using HttpHandler = std::function<void(const HttpRequest&, HttpAnswer)>;

}  // namespace platform

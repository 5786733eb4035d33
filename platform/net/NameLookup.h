#pragma once

#include <boost/asio/ip/tcp.hpp>
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "platform/data/Result.h"

namespace platform {

struct NetworkLoop;

using Endpoints = std::vector<boost::asio::ip::tcp::endpoint>;

/// Looks a host's addresses up on a thread of its own, since the system's look-up blocks, for many
/// seconds when the name servers are silent. The answer comes on the loop's thread, if that still
/// runs; the callback must hold nothing that another thread may not destroy.
void lookUp(NetworkLoop& loop, const std::string& host, std::uint16_t port,
            std::function<void(const Result<Endpoints>&)> callback);

}  // namespace platform

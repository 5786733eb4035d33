#pragma once

#include <memory>

namespace spdlog {
class logger;
}

namespace platform {
class Clock;
class Files;
class Network;
class Tweener;
}  // namespace platform

namespace server {

/// What the server needs of a machine. All of it outlives the server.
struct Machine {
    platform::Network& network;
    platform::Clock& clock;
    platform::Tweener& tweener;
    /// The packed content, with its versions.
    const platform::Files& packaged;
    spdlog::logger& log;
};

}  // namespace server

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
    /// How long this thread has worked so far, in seconds. In a test all is done in no time, so
    /// that it goes the same way every time.
    double (*worked)() = [] { return 0.0; };
};

}  // namespace server

#pragma once

#include <condition_variable>
#include <cstddef>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

#include "platform/events/Lifetime.h"

namespace platform {
class Network;
}

namespace server {

/// Threads for work that would keep everybody else waiting, such as hashing a password.
class Workers {
public:
    /// Returns what is to be done afterwards, on the thread of the network.
    using Job = std::function<std::function<void()>()>;

    /// Without threads the jobs run at once, so that a test goes the same way every time.
    Workers(platform::Network& network, int threads, std::size_t longestQueue = 64);
    ~Workers();

    /// False when so much is waiting that the client had better come back later.
    bool run(Job job);

private:
    void work();
    void finish(const Job& job);

    platform::Network& network_;
    std::size_t longestQueue_;
    platform::Lifetime life_;
    std::mutex mutex_;
    std::condition_variable changed_;
    std::deque<Job> waiting_;
    bool ending_ = false;
    std::vector<std::jthread> threads_;
};

}  // namespace server

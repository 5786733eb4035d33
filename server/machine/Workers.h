#pragma once

#include <condition_variable>
#include <cstddef>
#include <deque>
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "platform/events/Lifetime.h"

namespace platform {
class Network;
}

namespace server {

/// Threads for work that would keep everybody else waiting, such as hashing a password. Those for
/// whom they work take turns, so that nobody waits for a crowd of somebody else's wishes.
class Workers {
public:
    /// Returns what is to be done afterwards, on the thread of the network.
    using Job = std::function<std::function<void()>()>;

    /// Without threads the jobs run at once, so that a test goes the same way every time.
    /// `longestQueue` is that of each for whom they work.
    Workers(platform::Network& network, int threads, std::size_t longestQueue = 64);
    ~Workers();

    /// `forWhom` is an address. False when so much is waiting for it that the client had better
    /// come back later.
    bool run(const std::string& forWhom, Job job);

private:
    void work();
    /// Of whoever's turn it is.
    Job takeNext();
    void finish(const Job& job);

    platform::Network& network_;
    std::size_t longestQueue_;
    platform::Lifetime life_;
    std::mutex mutex_;
    std::condition_variable changed_;
    std::map<std::string, std::deque<Job>> waiting_;
    std::deque<std::string> turns_;  // of those for whom something waits
    bool ending_ = false;
    std::vector<std::jthread> threads_;
};

}  // namespace server

#include "server/Workers.h"

#include <utility>

#include "platform/net/Network.h"

namespace server {

Workers::Workers(platform::Network& network, int threads, std::size_t longestQueue)
    : network_(network), longestQueue_(longestQueue) {
    for (int i = 0; i < threads; ++i) threads_.emplace_back([this] { work(); });
}

Workers::~Workers() {
    {
        const std::lock_guard lock(mutex_);
        ending_ = true;
    }
    changed_.notify_all();
    threads_.clear();
}

bool Workers::run(Job job) {
    if (threads_.empty()) {
        finish(job);
        return true;
    }
    const std::lock_guard lock(mutex_);
    if (waiting_.size() >= longestQueue_) return false;
    waiting_.push_back(std::move(job));
    changed_.notify_one();
    return true;
}

void Workers::work() {
    std::unique_lock lock(mutex_);
    while (true) {
        changed_.wait(lock, [this] { return ending_ || !waiting_.empty(); });
        if (ending_) return;
        const Job job = std::move(waiting_.front());
        waiting_.pop_front();
        lock.unlock();
        finish(job);
        lock.lock();
    }
}

void Workers::finish(const Job& job) { network_.post(life_.guard(job())); }

}  // namespace server

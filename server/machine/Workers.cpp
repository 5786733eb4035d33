/*
 * Jobs wait in one queue for each address, and turns_ holds each address with waiting jobs once. A
 * thread takes one job of the first address, runs it without the lock and posts what it returns to
 * the network's thread.
 */
#include "server/machine/Workers.h"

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
    // Joins the threads, which finish the job they are at. Jobs that still wait are dropped.
    threads_.clear();
}

bool Workers::run(const std::string& forWhom, Job job) {
    if (threads_.empty()) {
        finish(job);
        return true;
    }
    const std::lock_guard lock(mutex_);
    auto& jobs = waiting_[forWhom];
    if (jobs.size() >= longestQueue_) return false;
    // Only the first job brings a turn; takeNext renews it while more are left.
    if (jobs.empty()) turns_.push_back(forWhom);
    jobs.push_back(std::move(job));
    changed_.notify_one();
    return true;
}

void Workers::work() {
    std::unique_lock lock(mutex_);
    while (true) {
        changed_.wait(lock, [this] { return ending_ || !turns_.empty(); });
        if (ending_) return;
        const Job job = takeNext();
        lock.unlock();
        finish(job);
        lock.lock();
    }
}

Workers::Job Workers::takeNext() {
    const auto next = waiting_.find(turns_.front());
    turns_.pop_front();
    Job job = std::move(next->second.front());
    next->second.pop_front();
    if (next->second.empty()) {
        waiting_.erase(next);
    } else {
        // Back to the end: if A has three jobs and B then brings one, they run as A, B, A, A.
        turns_.push_back(next->first);
    }
    return job;
}

void Workers::finish(const Job& job) { network_.post(life_.guard(job())); }

}  // namespace server

#pragma once

namespace client {

/// The player's place in the queue for a live match.
class RealtimeQueueManager {
public:
    bool isInQueue() const { return isInQueue_; }
    void setInQueue(bool isInQueue) { isInQueue_ = isInQueue; }

private:
    bool isInQueue_ = false;
};

}  // namespace client

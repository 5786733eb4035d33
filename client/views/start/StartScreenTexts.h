#pragma once

#include "client/ui/Panel.h"

namespace quill {

class RealtimeQueueManager;
class TimerDisplay;
class UnlocksStrategy;
class UserStoreTrackingModel;

/// Dots beside the way into matches, which go on while the player waits for an opponent there.
class QueueDots : public Panel {
public:
    enum Place { BATTLE, TOURNAMENT };

    explicit QueueDots(Place place) : place_(place) {}
    void postConstruct();

private:
    void update();
    void step();
    bool isWaiting() const;

    Inject<RealtimeQueueManager> queue_;
    Inject<UnlocksStrategy> unlocks_;
    Place place_;
    int count_ = 0;
    std::shared_ptr<platform::Text> text_;
};

/// When the next free pack comes.
class FreePackText : public Panel {
public:
    void postConstruct();

private:
    void update();

    Inject<TimerDisplay> times_;
    Inject<UserStoreTrackingModel> tracking_;
    std::shared_ptr<platform::Text> text_;
};

}  // namespace quill

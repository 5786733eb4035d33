#pragma once

#include <memory>

#include "client/controller/BusDispatcher.h"

namespace quill {

class AnswerWait;
class RealtimeQueueManager;
class StartRealTimeMatch;
class StateController;
class View;
class WindowController;

/// Whether the player has to wait, and their way out of it where leaving does no harm.
class PlayerWait : public BusDispatcher {
public:
    bool isOn() const;
    bool mayLeave() const;
    void leave();
    /// Whether the player sees the way out. The keys for going back take no other.
    bool isWayOutShown = false;

private:
    /// A window that was asked for and isn't there yet.
    std::shared_ptr<View> loadingWindow() const;
    bool isLoadingScreen() const;
    bool isAskingForMatch() const;

    Inject<AnswerWait> answer_;
    Inject<RealtimeQueueManager> queue_;
    Inject<StartRealTimeMatch> match_;
    Inject<StateController> states_;
    Inject<WindowController> windows_;
};

}  // namespace quill

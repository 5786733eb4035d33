#pragma once

#include "controller/bus/BusDispatcher.h"

namespace client {

struct StateChange;

/// Gives memory back to the system a while after the screens have changed. The match keeps its own.
class GarbageCollectOnSwitchState : public BusDispatcher {
public:
    void postConstruct();

private:
    void onSwitch(const StateChange& change);
    void reclaim();
};

}  // namespace client

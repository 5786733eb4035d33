#pragma once

#include "base/BusListener.h"

namespace quill {

struct StateChange;

/// Gives memory back to the system a while after the screens have changed. The match keeps its own.
class GarbageCollectOnSwitchState : public BusListener {
public:
    void postConstruct();

private:
    void onSwitch(const StateChange& change);
    void reclaim();
};

}  // namespace quill

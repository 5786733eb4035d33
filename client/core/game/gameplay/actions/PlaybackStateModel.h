#pragma once

#include "controller/bus/BusListener.h"

namespace client {

struct StateChange;

/// Whether the playback of actions is paused; every change freezes or resumes all tweens.
class PlaybackStateModel : public BusListener {
public:
    void postConstruct();

    bool paused() const { return paused_; }
    void setPaused(bool paused);

private:
    void onSwitch(const StateChange& change);

    bool paused_ = false;
};

}  // namespace client

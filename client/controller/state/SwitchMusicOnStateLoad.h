#pragma once

#include "controller/bus/FastCommand.h"
#include "controller/bus/StateEvent.h"

namespace client {

class SoundSystem;
class StateController;

/// Gives each screen its music.
class SwitchMusicOnStateLoad : public FastCommand<StateChange> {
public:
    void execute(StateChange& evtData) override;

private:
    void greet();

    Inject<SoundSystem> sound_;
    Inject<StateController> state_;
};

}  // namespace client

/*
 * Declares the command that turns the controller's current state into a request for music to the
 * sound system.
 */
#pragma once

#include "client/controller/StateEvent.h"
#include "client/framework/app/FastCommand.h"

namespace quill {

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

}  // namespace quill

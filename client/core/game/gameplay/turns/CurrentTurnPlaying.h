#pragma once

#include <string>

#include "framework/injector/Inject.h"

namespace client {

class MatchModel;
class PlaybackStateModel;

/// Whose turn is being played, also between two turns.
class CurrentTurnPlaying {
public:
    std::string get() const;

private:
    Inject<MatchModel> match_;
    Inject<PlaybackStateModel> playback_;
};

}  // namespace client

#pragma once

#include <string>

#include "base/Inject.h"

namespace quill {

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

}  // namespace quill

#include "rules/turns/CurrentTurnPlaying.h"

#include "rules/actions/PlaybackStateModel.h"
#include "rules/match/MatchModel.h"

namespace quill {

INJECTABLE(CurrentTurnPlaying)

std::string CurrentTurnPlaying::get() const {
    const std::string& played = playback_->playingUserTurn();
    return played.empty() ? match_->currentTurn() : played;
}

}  // namespace quill

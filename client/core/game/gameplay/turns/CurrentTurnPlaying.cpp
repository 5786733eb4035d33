/*
 * Prefers the turn under playback and falls back on the match's current turn when playingUserTurn
 * is empty.
 */
#include "core/game/gameplay/turns/CurrentTurnPlaying.h"

#include "core/game/gameplay/actions/PlaybackStateModel.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(CurrentTurnPlaying)

std::string CurrentTurnPlaying::get() const {
    const std::string& played = playback_->playingUserTurn();
    return played.empty() ? match_->currentTurn() : played;
}

}  // namespace client

/*
 * Keeps two separate flags, for playing and for paused, and the user whose turn is being played.
 */
#include "core/game/gameplay/actions/PlaybackStateModel.h"

#include "controller/bus/StateEvent.h"
#include "controller/bus/States.h"
#include "controller/bus/TweenControlEvent.h"

namespace client {

INJECTABLE(PlaybackStateModel)

void PlaybackStateModel::postConstruct() {
    listen(StateEvent::SWITCH_STATE, &PlaybackStateModel::onSwitch);
}

void PlaybackStateModel::setPlaying(bool playing) {
    playing_ = playing;
    if (!playing) playingUserTurn_.clear();
}

void PlaybackStateModel::setPaused(bool paused) {
    // Setting the same value again sends nothing.
    if (paused == paused_) return;
    paused_ = paused;
    send(TweenControlEvent::UPDATE);
}

void PlaybackStateModel::onSwitch(const StateChange& change) {
    // Leaving the game lifts the pause, or tweens elsewhere would stay frozen.
    if (change.state != States::GAME) setPaused(false);
}

}  // namespace client

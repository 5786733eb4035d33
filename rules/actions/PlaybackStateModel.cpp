#include "rules/actions/PlaybackStateModel.h"

#include "rules/actions/TweenControlEvent.h"

namespace quill {

INJECTABLE(PlaybackStateModel)

void PlaybackStateModel::setPlaying(bool playing) {
    playing_ = playing;
    if (playing) return;
    playingUserTurn_.clear();
    // Who paused it can't lift the pause any more.
    setPaused(false);
}

void PlaybackStateModel::setPaused(bool paused) {
    if (paused == paused_) return;
    paused_ = paused;
    send(TweenControlEvent::UPDATE);
}

}  // namespace quill

/*
 * Stopping playback also forgets whose step was being played, so that no stale user id remains.
 */
#include "rules/state/actions/PlaybackStateModel.h"

#include "base/ClassInfo.h"

namespace quill {

INJECTABLE(PlaybackStateModel)

void PlaybackStateModel::setPlaying(bool playing) {
    playing_ = playing;
    if (!playing) playingUserTurn_.clear();
}

}  // namespace quill

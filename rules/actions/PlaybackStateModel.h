#pragma once

#include <string>

#include "base/BusListener.h"

namespace quill {

/// Whether the steps of a turn are being played, and whether that is paused; each pause freezes all
/// tweens.
class PlaybackStateModel : public BusListener {
public:
    bool playing() const { return playing_; }
    void setPlaying(bool playing);
    /// To whom the step belongs that is being played. Empty between two turns, and when none is.
    const std::string& playingUserTurn() const { return playingUserTurn_; }
    void setPlayingUserTurn(const std::string& userId) { playingUserTurn_ = userId; }
    bool paused() const { return paused_; }
    void setPaused(bool paused);

private:
    bool playing_ = false;
    std::string playingUserTurn_;
    bool paused_ = false;
};

}  // namespace quill

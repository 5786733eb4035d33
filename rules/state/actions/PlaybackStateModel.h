#pragma once

#include <string>

namespace quill {

/// Whether the steps of a turn are being played.
class PlaybackStateModel {
public:
    bool playing() const { return playing_; }
    void setPlaying(bool playing);
    /// To whom the step belongs that is being played. Empty between two turns, and when none is.
    const std::string& playingUserTurn() const { return playingUserTurn_; }
    void setPlayingUserTurn(const std::string& userId) { playingUserTurn_ = userId; }

private:
    bool playing_ = false;
    std::string playingUserTurn_;
};

}  // namespace quill

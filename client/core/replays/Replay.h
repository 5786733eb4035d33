#pragma once

#include "wire/messages/Replays.h"

namespace quill {

using wire::Replay;

/// What is watched now, or was last.
struct CurrentReplayModel {
    Replay replay;
};

/// What its end tells; who only watches has neither won nor lost.
struct ReplayEnd {
    std::int32_t turnCount = 0;
    std::string winner;  // empty for a tie
};

}  // namespace quill

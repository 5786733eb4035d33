#pragma once

#include "wire/messages/Replays.h"

namespace quill {

using wire::Replay;

/// What is watched now, or was last.
struct CurrentReplayModel {
    Replay replay;
};

}  // namespace quill

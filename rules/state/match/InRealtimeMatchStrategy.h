#pragma once

#include "base/Inject.h"

namespace quill {

class GameScreen;
class MatchModel;
struct ResyncStatusModel;

/// Whether a live match is being played on screen.
class InRealtimeMatchStrategy {
public:
    bool isActive() const;

private:
    Inject<MatchModel> match_;
    Inject<ResyncStatusModel> resync_;
    Inject<GameScreen> screen_;
};

}  // namespace quill

#pragma once

#include "base/Inject.h"

namespace quill {

class IsTutorialStrategy;
class MatchModel;
class PlaybackStateModel;
class QueueAction;
class TurnAnalysis;
class TurnManager;

/// Whether nothing is left for the player here but to end the turn.
class EndTurnPingStrategy {
public:
    bool get() const;

private:
    bool isLessonIntroduced() const;

    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchModel> match_;
    Inject<PlaybackStateModel> playback_;
    Inject<QueueAction> queue_;
    Inject<TurnAnalysis> analysis_;
    Inject<TurnManager> turn_;
};

}  // namespace quill

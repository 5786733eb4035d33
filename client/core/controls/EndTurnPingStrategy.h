#pragma once

#include "base/Inject.h"

namespace quill {

class IsTutorialStrategy;
class MatchActivity;
class MatchModel;
class TurnAnalysis;

/// Whether nothing is left for the player here but to end the turn.
class EndTurnPingStrategy {
public:
    bool get() const;

private:
    bool isLessonIntroduced() const;

    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchActivity> activity_;
    Inject<MatchModel> match_;
    Inject<TurnAnalysis> analysis_;
};

}  // namespace quill

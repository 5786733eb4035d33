#pragma once

#include "controller/view/BusDispatcher.h"

namespace client {

class IsTutorialStrategy;
class Match;
class MatchModel;
class NuxModel;
class VictoryManager;

/// Lets the match on screen begin, as far as it has come.
class MatchController : public BusDispatcher {
public:
    void enteredRealTime();

private:
    /// Some lessons begin in the midst of play.
    bool hasStartingHand(const Match& match) const;

    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchModel> match_;
    Inject<NuxModel> nux_;
    Inject<VictoryManager> victory_;
};

}  // namespace client

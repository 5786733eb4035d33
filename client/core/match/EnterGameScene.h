#pragma once

#include "client/controller/BusDispatcher.h"
#include "rules/state/match/MatchDataSet.h"

namespace quill {

class ChangeCombatObjects;
class CurrentPlayer;
class IsTutorialStrategy;
class MatchTransition;
class StateController;
class VictoryManager;

/// Makes a loaded match the current one and brings up its screen, a fresh one if it is there
/// already.
class EnterGameScene : public BusDispatcher {
public:
    void postConstruct();
    /// Over when all of its parts are there.
    Chain<> show(MatchDataSet set);

private:
    // The next time, whoever waits for it.
    void onDisplayed();
    void onLoaded();
    void onCancelled();
    void giveUp();
    bool isLostPuzzle() const;

    Inject<ChangeCombatObjects> board_;
    Inject<CurrentPlayer> player_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchTransition> transition_;
    Inject<StateController> states_;
    Inject<VictoryManager> victory_;
    Done displayed_;
    Done loaded_;
};

}  // namespace quill

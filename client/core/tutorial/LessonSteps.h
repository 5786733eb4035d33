#pragma once

#include "base/BusListener.h"
#include "rules/state/actions/IAction.h"

namespace quill {

class CurrentPlayer;
class IsTutorialStrategy;
class MatchModel;
class NuxModel;
class VictoryManager;
struct StateChange;

/// Notes what the player has done of what the lessons teach, and says when to hint at the first
/// card. Who has won a lesson needs no more of its hints.
class LessonSteps : public BusListener {
public:
    void postConstruct();

private:
    void onAction(const Action& action);
    void onTurnEnded();
    void onResult();
    void onDisplayed(const StateChange& change);
    void hintAtFirstPlay();

    Inject<CurrentPlayer> player_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchModel> match_;
    Inject<NuxModel> nux_;
    Inject<VictoryManager> victory_;
};

}  // namespace quill

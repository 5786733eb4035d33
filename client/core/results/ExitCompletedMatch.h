#pragma once

#include <string>

#include "base/BusListener.h"
#include "rules/state/actions/IAction.h"

namespace quill {

class IsTutorialStrategy;
class LeaveLesson;
class Match;
class MatchMemory;
class MatchModel;
class NewGameSettingsModel;
class StateController;
class WindowController;

/// Leads on from a match of which everything was shown: to the next lesson, or to where the player
/// can begin another match of the same kind.
class ExitCompletedMatch : public BusListener {
public:
    void postConstruct();

private:
    void onAction(const Action& action);
    void exit();
    void leave(const Match& match);
    void goTo(const std::string& state);
    /// To a screen that shows this kind of match.
    void goTo(const std::string& state, const std::string& mode);

    Inject<IsTutorialStrategy> tutorial_;
    Inject<LeaveLesson> lesson_;
    Inject<MatchMemory> memory_;
    Inject<MatchModel> match_;
    Inject<NewGameSettingsModel> settings_;
    Inject<StateController> states_;
    Inject<WindowController> windows_;
};

}  // namespace quill

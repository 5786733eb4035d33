#pragma once

#include <string>

#include "base/BusListener.h"
#include "rules/state/actions/IAction.h"

namespace quill {

class IsTutorialStrategy;
class Match;
class MatchMemory;
class MatchModel;
class NewGameSettingsModel;
class NuxModel;
class ScenarioCompletedModel;
class ScenarioRepository;
class StartMatchModel;
class StateController;
class UserPacksModel;
class VictoryManager;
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
    void leaveLesson(const Match& match);
    void goTo(const std::string& state);
    /// To a screen that shows this kind of match.
    void goTo(const std::string& state, const std::string& mode);

    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchMemory> memory_;
    Inject<MatchModel> match_;
    Inject<NewGameSettingsModel> settings_;
    Inject<NuxModel> nux_;
    Inject<ScenarioCompletedModel> scenarios_;
    Inject<ScenarioRepository> offered_;
    Inject<StartMatchModel> start_;
    Inject<StateController> states_;
    Inject<UserPacksModel> packs_;
    Inject<VictoryManager> victory_;
    Inject<WindowController> windows_;
};

}  // namespace quill

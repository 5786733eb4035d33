#pragma once

#include <string>

#include "client/controller/BusDispatcher.h"

namespace quill {

struct AuthenticationTypeModel;
class DialogPopupController;
class DoLogin;
class MatchListModel;
class NewGameSettingsModel;
class NoAuthStates;
class NuxModel;
class PopupSequenceController;
class ScenarioCompletedModel;
class ShowAuthOptions;
class StartMatchModel;
class TimerDisplay;
class TournamentEventsModel;
class TutorialProgress;
class User;
class UserLevelModel;
struct UserLoginPendingState;
class WindowController;

/// Where the buttons of the start screen lead. Whoever lacks the account that a screen needs is
/// asked for it on the way.
class StartScreenDoors : public BusDispatcher {
public:
    /// Against other players, or into the next lesson.
    void battle();
    void practice();
    void tournament();
    void goToState(const std::string& state);

    /// Offers a way back to the account, once, when somebody with a name has been in a match. False
    /// when there is nothing to ask.
    bool offerWayBack();

    /// Whether the next lesson comes before all else.
    bool isNeedFinishTutorial() const;

private:
    /// Asks for a name, once a session; false when there is nothing to ask.
    bool askForName(const std::string& state);
    void askForAddress();

    Inject<AuthenticationTypeModel> loginType_;
    Inject<DialogPopupController> dialogs_;
    Inject<DoLogin> login_;
    Inject<MatchListModel> matches_;
    Inject<NewGameSettingsModel> settings_;
    Inject<NoAuthStates> needs_;
    Inject<NuxModel> nux_;
    Inject<PopupSequenceController> popups_;
    Inject<ScenarioCompletedModel> scenarios_;
    Inject<ShowAuthOptions> authOptions_;
    Inject<StartMatchModel> start_;
    Inject<TimerDisplay> times_;
    Inject<TournamentEventsModel> events_;
    Inject<TutorialProgress> lessons_;
    Inject<User> user_;
    Inject<UserLevelModel> level_;
    Inject<UserLoginPendingState> pending_;
    Inject<WindowController> windows_;
};

}  // namespace quill

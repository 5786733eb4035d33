#pragma once

#include <string>

#include "client/controller/BusDispatcher.h"

namespace quill {

class DialogPopupController;
class GoToScreen;
class NewGameSettingsModel;
class StartMatchModel;
class TimerDisplay;
class TournamentEventsModel;
class TutorialProgress;

/// Where the buttons of the start screen lead.
class StartScreenDoors : public BusDispatcher {
public:
    /// Against other players, or into the next lesson.
    void battle();
    void practice();
    void tournament();
    void goToState(const std::string& state);

private:
    Inject<DialogPopupController> dialogs_;
    Inject<GoToScreen> go_;
    Inject<NewGameSettingsModel> settings_;
    Inject<StartMatchModel> start_;
    Inject<TimerDisplay> times_;
    Inject<TournamentEventsModel> events_;
    Inject<TutorialProgress> lessons_;
};

}  // namespace quill

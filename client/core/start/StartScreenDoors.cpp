#include "client/core/start/StartScreenDoors.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/States.h"
#include "client/core/draft/TournamentEventsModel.h"
#include "client/core/matchmaking/NewGameMainMethod.h"
#include "client/core/matchmaking/NewGameSettingsModel.h"
#include "client/core/matchmaking/StartMatchModel.h"
#include "client/core/start/GoToScreen.h"
#include "client/core/tutorial/TutorialProgress.h"
#include "client/framework/localization/TimerDisplay.h"

namespace quill {

INJECTABLE(StartScreenDoors)

void StartScreenDoors::goToState(const std::string& state) { go_->execute(state); }

void StartScreenDoors::battle() {
    if (lessons_->isNeedFinishTutorial()) return start_->goToTutorial();
    settings_->setMode(NewGameMainMethod::REAL_TIME);
    goToState(States::NEW_GAME_MULTIPLAYER);
}

void StartScreenDoors::practice() {
    settings_->setMode(NewGameMainMethod::SINGLE_PLAYER);
    settings_->setBattleMode("practice");
    goToState(States::NEW_GAME_MULTIPLAYER);
}

void StartScreenDoors::tournament() {
    if (!events_->isEventInProgress()) {
        const std::int64_t wait = events_->getTimeUntilStart();
        dialogs_->basic(wait > 0 ? localeText("tournament.noEvent", {times_->getTimerDisplay(wait)})
                                 : localeText("tournament.noEvent.planned"));
        return;
    }
    settings_->setMode(NewGameMainMethod::REAL_TIME);
    goToState(States::DRAFT_MAIN);
}

}  // namespace quill

#include "client/core/start/StartScreenDoors.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/core/account/AuthenticationTypeModel.h"
#include "client/core/account/DoLogin.h"
#include "client/core/account/NoAuthStates.h"
#include "client/core/account/ShowAuthOptions.h"
#include "client/core/account/User.h"
#include "client/core/account/UserLoginPendingState.h"
#include "client/core/draft/TournamentEventsModel.h"
#include "client/core/match/MatchListModel.h"
#include "client/core/matchmaking/NewGameMainMethod.h"
#include "client/core/matchmaking/NewGameSettingsModel.h"
#include "client/core/matchmaking/ScenarioCompletedModel.h"
#include "client/core/matchmaking/StartMatchModel.h"
#include "client/core/results/PopupSequenceController.h"
#include "client/core/tutorial/TutorialProgress.h"
#include "client/core/unlocks/UserLevelModel.h"
#include "client/framework/localization/TimerDisplay.h"
#include "rules/play/tutorial/NuxModel.h"

namespace quill {

INJECTABLE(StartScreenDoors)

bool StartScreenDoors::isNeedFinishTutorial() const {
    return !nux_->doingPacksTutorial && scenarios_->isLoaded() &&
           !lessons_->isAllTutorialMatchComplete() && !matches_->getRealtime();
}

void StartScreenDoors::battle() {
    if (isNeedFinishTutorial()) return start_->goToTutorial();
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

void StartScreenDoors::goToState(const std::string& state) {
    if (!lessons_->isStartScreenButtonAllowed(state)) return;
    if (!user_->hasId() && needs_->mustHaveUserId(state)) {
        pending_->pendingState = state;
        return login_->promptToLogin();
    }
    if (!user_->isSecure() && needs_->mustHaveSecureAuth(state) && askForName(state)) return;
    send(StateEvent::SWITCH_STATE, {state});
}

bool StartScreenDoors::askForName(const std::string& state) {
    pending_->pendingState = state;
    if (!user_->userName().empty() || authOptions_->didPromptThisSession()) return false;
    if (!windows_->has(Windows::ENTER_USER_NAME)) return false;
    authOptions_->setDidPromptThisSession(true);
    loginType_->type = AuthenticationTypeModel::NONE;
    pending_->wish = [this, state] { send(StateEvent::SWITCH_STATE, {state}); };
    const auto question = windows_->showWindow(Windows::ENTER_USER_NAME);
    question->events().listen(WindowResult::CLOSED, life_, [this] { pending_->wish = nullptr; });
    return true;
}

bool StartScreenDoors::offerWayBack() {
    const bool hasPlayed = level_->playerLevel() > 1 || level_->playerExp() > 0;
    if (!hasPlayed || user_->userName().empty() || user_->isSecure()) return false;
    // There is time for it when nothing else is to be read.
    if (nux_->isComplete(NuxModel::ADDRESS_ASKED) || windows_->top()) return false;
    popups_->show(PostMatchPopup::WAY_BACK, [this] { askForAddress(); });
    return true;
}

void StartScreenDoors::askForAddress() {
    nux_->complete(NuxModel::ADDRESS_ASKED);
    const auto question = dialogs_->confirmWithKeys("dialog.wayBack", "dialog.wayBack.cancel",
                                                    "dialog.wayBack.confirm");
    question->events().listen(WindowResult::CONFIRMED, life_, [this] {
        pending_->pendingState.clear();
        loginType_->type = AuthenticationTypeModel::NONE;
        send(StateEvent::SWITCH_STATE, {States::ACCOUNT_EMAIL_SCREEN});
    });
}

}  // namespace quill

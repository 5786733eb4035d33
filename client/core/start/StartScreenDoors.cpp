#include "client/core/start/StartScreenDoors.h"

#include "base/BusListener.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/core/account/DoLogin.h"
#include "client/core/account/ManageAccount.h"
#include "client/core/account/NoAuthStates.h"
#include "client/core/account/ShowAuthOptions.h"
#include "client/core/account/User.h"
#include "client/core/account/UserLoginPendingState.h"
#include "client/core/draft/TournamentEventsModel.h"
#include "client/core/matchmaking/NewGameMainMethod.h"
#include "client/core/matchmaking/NewGameSettingsModel.h"
#include "client/core/matchmaking/StartMatchModel.h"
#include "client/core/tutorial/TutorialProgress.h"
#include "client/framework/localization/TimerDisplay.h"

namespace quill {

/// The way from the start screen to another one. Whoever lacks the account that it needs is asked
/// for it on the way.
class GoToScreen : public BusListener {
public:
    void execute(const std::string& state);

private:
    Inject<DoLogin> login_;
    Inject<ManageAccount> account_;
    Inject<NoAuthStates> needs_;
    Inject<ShowAuthOptions> authOptions_;
    Inject<TutorialProgress> lessons_;
    Inject<User> user_;
    Inject<UserLoginPendingState> pending_;
};

INJECTABLE(GoToScreen)

void GoToScreen::execute(const std::string& state) {
    if (!lessons_->isStartScreenButtonAllowed(state)) return;
    const auto go = [this, state] { send(StateEvent::SWITCH_STATE, {state}); };
    const bool isKnown = user_->hasId() || !needs_->mustHaveUserId(state);
    if (isKnown && (user_->isSecure() || !needs_->mustHaveSecureAuth(state))) return go();
    pending_->pendingState = state;
    if (!isKnown) return login_->promptToLogin();
    // Once a session.
    if (!user_->userName().empty() || authOptions_->didPromptThisSession()) return go();
    authOptions_->setDidPromptThisSession(true);
    account_->askForName(go, state);
}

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

/*
 * Takes the player out of a match once its result has been shown, and chooses the next screen.
 * exit tidies up and announces the departure, leave picks the destination from the kind of match
 * and its outcome, and goTo sends the change of state.
 */
#include "core/game/match/live/ExitCompletedMatch.h"

#include "controller/bus/StateEvent.h"
#include "controller/bus/States.h"
#include "controller/state/StateController.h"
#include "controller/window/WindowController.h"
#include "core/game/gameplay/turns/VictoryManager.h"
#include "core/game/gameplay/turns/live/MatchResultEvent.h"
#include "core/game/match/Match.h"
#include "core/game/match/MatchEvent.h"
#include "core/game/match/MatchModel.h"
#include "core/game/match/start/NewGameMainMethod.h"
#include "core/game/match/start/NewGameSettingsModel.h"
#include "core/game/match/start/StartMatchModel.h"
#include "core/game/nux/IsTutorialStrategy.h"
#include "core/game/scenario/ScenarioCompletedModel.h"

namespace client {

INJECTABLE(ExitCompletedMatch)

void ExitCompletedMatch::postConstruct() {
    listen(MatchResultEvent::SHOWN, &ExitCompletedMatch::exit);
}

void ExitCompletedMatch::exit() {
    // The result may be shown when the player is no longer in the game; there is nothing to leave
    // then.
    if (!states_->inGame()) return;
    for (const char* window : {"FriendManagerPopup", "MessagesPopup"}) windows_->hideWindow(window);
    if (!match_->current()) return goTo(States::START_SCREEN);
    // Listeners hear this while the match is still there. They must not clear it, since the next
    // line dereferences it.
    send(MatchEvent::EXITING);
    leave(*match_->current());
}

void ExitCompletedMatch::leave(const Match& match) {
    const bool isLesson = tutorial_->isAnyTutorialMatch();
    // A single-player match that came from matchmaking isn't practice, so it leads back to the
    // real-time mode.
    const bool isPractice = match.isSinglePlayer && !match.isFromMatchmaking;
    // The order of the cases decides: a won lesson goes on to the next one, or to the start screen
    // after the last, before anything else is looked at.
    if (victory_->win() && isLesson) {
        const bool isLast = scenarios_->isGroupComplete(ScenarioCompletedModel::TUTORIAL);
        return isLast ? goTo(States::START_SCREEN) : start_->goToTutorial();
    }
    if (match.isSealed) return goTo(States::DRAFT_MAIN, NewGameMainMethod::REAL_TIME);
    if (match_->flags.contains("questComplete")) return goTo(States::START_SCREEN);
    // Won lessons have returned above, so this one wasn't won. It is offered again unless the
    // player gave up.
    if (isPractice && isLesson) {
        return match_->didSurrender ? goTo(States::START_SCREEN) : start_->goToTutorial();
    }
    goTo(States::NEW_GAME_MULTIPLAYER,
         isPractice ? NewGameMainMethod::SINGLE_PLAYER : NewGameMainMethod::REAL_TIME);
}

void ExitCompletedMatch::goTo(const std::string& state) { send(StateEvent::SWITCH_STATE, {state}); }

void ExitCompletedMatch::goTo(const std::string& state, const std::string& mode) {
    // The mode is set first, so that the new screen finds it when it opens.
    settings_->setMode(mode);
    goTo(state);
}

}  // namespace client

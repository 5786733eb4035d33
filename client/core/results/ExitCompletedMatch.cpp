#include <string>

#include "base/BusListener.h"
#include "client/controller/CallbackAfterLoads.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/core/match/MatchMemory.h"
#include "client/core/match/MatchResultEvent.h"
#include "client/core/matchmaking/NewGameMainMethod.h"
#include "client/core/matchmaking/NewGameSettingsModel.h"
#include "client/core/matchmaking/ScenarioCompletedModel.h"
#include "client/core/matchmaking/ScenarioRepository.h"
#include "client/core/matchmaking/StartMatchModel.h"
#include "client/core/packs/UserPacksModel.h"
#include "client/core/unlocks/UnlocksStrategy.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/play/tutorial/NuxModel.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

/// Leads on from a lesson, unless nothing follows.
class LeaveLesson {
public:
    bool execute(const std::string& scenario);

private:
    Inject<NuxModel> nux_;
    Inject<ScenarioCompletedModel> completed_;
    Inject<ScenarioRepository> offered_;
    Inject<StartMatchModel> start_;
    Inject<UserPacksModel> packs_;
    Inject<VictoryManager> victory_;
};

INJECTABLE(LeaveLesson)

bool LeaveLesson::execute(const std::string& scenario) {
    if (!victory_->win()) {
        start_->playLesson(scenario);
        return true;
    }
    nux_->doingPacksTutorial = packs_->hasNuxPack();
    // After puzzles and earlier lessons comes nothing.
    if (nux_->doingPacksTutorial || !offered_->get(scenario) ||
        completed_->isGroupComplete(ScenarioCompletedModel::TUTORIAL)) {
        return false;
    }
    start_->goToTutorial();
    return true;
}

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
    /// To where the player can challenge them again.
    void goToFriends();

    Inject<CallbackAfterLoads> afterLoads_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<LeaveLesson> lesson_;
    Inject<MatchMemory> memory_;
    Inject<MatchModel> match_;
    Inject<NewGameSettingsModel> settings_;
    Inject<StateController> states_;
    Inject<UnlocksStrategy> unlocks_;
    Inject<WindowController> windows_;
};

INJECTABLE(ExitCompletedMatch)

void ExitCompletedMatch::postConstruct() {
    listen(ActionEvent::BEGUN, &ExitCompletedMatch::onAction);
    listen(MatchResultEvent::SHOWN, &ExitCompletedMatch::exit);
}

void ExitCompletedMatch::onAction(const Action& action) {
    if (action->type() == "surrender") memory_->notes().isGivenUp = true;
}

void ExitCompletedMatch::exit() {
    if (!states_->inGame()) return;
    for (const char* window : {Windows::FRIENDS, Windows::MESSAGES}) windows_->hideWindow(window);
    if (!match_->current()) return goTo(States::START_SCREEN);
    send(MatchEvent::EXITING);
    leave(*match_->current());
}

void ExitCompletedMatch::leave(const Match& match) {
    if (tutorial_->isAnyTutorialMatch()) {
        const bool leadsOn = !memory_->notes().isGivenUp && lesson_->execute(match.scenario);
        return leadsOn ? void() : goTo(States::START_SCREEN);
    }
    const bool isPractice = match.isSinglePlayer && !match.isFromMatchmaking;
    if (match.isSealed) return goTo(States::DRAFT_MAIN, NewGameMainMethod::REAL_TIME);
    // Strangers only meet in ranked matches and tournaments.
    if (!match.isRanked && !match.isSinglePlayer) return goToFriends();
    if (memory_->notes().isQuestComplete) return goTo(States::START_SCREEN);
    goTo(States::NEW_GAME_MULTIPLAYER,
         isPractice ? NewGameMainMethod::SINGLE_PLAYER : NewGameMainMethod::REAL_TIME);
}

void ExitCompletedMatch::goToFriends() {
    goTo(States::START_SCREEN);
    afterLoads_->execute(life_.guard([this] {
        if (states_->state() != States::START_SCREEN || !unlocks_->isShopUnlocked()) return;
        windows_->showWindow(Windows::FRIENDS);
    }));
}

void ExitCompletedMatch::goTo(const std::string& state) { send(StateEvent::SWITCH_STATE, {state}); }

void ExitCompletedMatch::goTo(const std::string& state, const std::string& mode) {
    settings_->setMode(mode);
    goTo(state);
}

}  // namespace quill

#include "base/BusListener.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/play/tutorial/NuxModel.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/TurnEvent.h"

namespace quill {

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

INJECTABLE(LessonSteps)

namespace {

constexpr const char* FIRST_LESSON[] = {
    "ShowWelcome",     "ShowGreetings", "Track_PlayedUnit",    "Track_SelectedUnit",
    "Track_MovedUnit", "SubmitButton",  "Track_SubmittedTurn", "MoveUnit",
    "SecondTurnIntro", "SelectUnit"};
constexpr const char* SIXTH_LESSON[] = {"TrackingBlockIntro", "TrackingBlockSuccess",
                                        "TrackingSlowUnit", "TrackingSlowUnitSuccess"};

}  // namespace

void LessonSteps::postConstruct() {
    listen(ActionEvent::BEGUN, &LessonSteps::onAction);
    listen(TurnEvent::SUBMIT_CONFIRMED, &LessonSteps::onTurnEnded);
    listen(VictoryEvent::REDEEM, &LessonSteps::onResult);
    listen(StateEvent::DISPLAYED, &LessonSteps::onDisplayed);
    listen(NuxEvent::NUX_DIALOG_REMOVED, &LessonSteps::hintAtFirstPlay);
}

void LessonSteps::onAction(const Action& action) {
    const auto* const cast = dynamic_cast<const SpellAction*>(action.get());
    if (!cast || cast->automatic() || cast->owner != player_->id()) return;
    nux_->complete("ShowPlayableCard");
    if (tutorial_->isTurnCount(3)) nux_->complete("SecondTurnIntro");
    nux_->complete("Track_PlayedUnit");
    if (tutorial_->isTutorialNumber(2) && tutorial_->isTurnCount(2)) {
        nux_->complete("PiratePlayedUnit");
    }
}

void LessonSteps::onTurnEnded() {
    if (!tutorial_->isTutorialNumber(1)) return;
    nux_->complete("MoveUnit");
    nux_->complete("Track_SubmittedTurn");
}

void LessonSteps::onResult() {
    if (!match_->current()->isSinglePlayer || !tutorial_->isAnyTutorialMatch()) return;
    const std::string& scenario = match_->current()->scenario;
    if (!victory_->win()) return nux_->complete("TutorialLost" + scenario);
    nux_->complete("ProcessVictory_" + scenario, true, {{"turns", match_->matchData()->turnCount}});
    if (scenario == "nux_1" || scenario == "nux_1_jun_2017") {
        for (const char* step : FIRST_LESSON) nux_->complete(step);
    }
    if (scenario == "nux_6") {
        for (const char* step : SIXTH_LESSON) nux_->complete(step);
    }
}

void LessonSteps::onDisplayed(const StateChange& change) {
    if (change.state != States::GAME || !tutorial_->isAnyTutorialMatch()) return;
    if (nux_->isComplete("ShowPlayableCard") && nux_->isComplete("SecondTurnIntro")) return;
    after(1, &LessonSteps::hintAtFirstPlay);
}

void LessonSteps::hintAtFirstPlay() { send(NuxEvent::SPELL_HUD_SHOW_FIRST_PLAY); }

}  // namespace quill

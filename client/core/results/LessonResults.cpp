#include "client/core/results/LessonResults.h"

#include "platform/data/Json.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/play/tutorial/NuxModel.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(LessonResults)

namespace {

constexpr const char* FIRST_LESSON[] = {
    "ShowWelcome",     "ShowGreetings", "Track_PlayedUnit",    "Track_SelectedUnit",
    "Track_MovedUnit", "SubmitButton",  "Track_SubmittedTurn", "MoveUnit",
    "SecondTurnIntro", "SelectUnit"};
constexpr const char* SIXTH_LESSON[] = {"TrackingBlockIntro", "TrackingBlockSuccess",
                                        "TrackingSlowUnit", "TrackingSlowUnitSuccess"};

}  // namespace

void LessonResults::postConstruct() { listen(VictoryEvent::REDEEM, &LessonResults::onResult); }

void LessonResults::onResult() {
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

}  // namespace quill

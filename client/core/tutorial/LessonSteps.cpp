#include "client/core/tutorial/LessonSteps.h"

#include "rules/play/tutorial/NuxModel.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/TurnEvent.h"

namespace quill {

INJECTABLE(LessonSteps)

void LessonSteps::postConstruct() {
    listen(ActionEvent::BEGUN, &LessonSteps::onAction);
    listen(TurnEvent::SUBMIT_CONFIRMED, &LessonSteps::onTurnEnded);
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

}  // namespace quill

#include "client/core/controls/LessonLocks.h"

#include "client/core/controls/TurnAnalysis.h"
#include "rules/play/tutorial/NuxModel.h"
#include "rules/play/tutorial/NuxRestrict.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(LessonLocks)

bool LessonLocks::isLockHudIncludingCards() const {
    return tutorial_->isTutorialNumber(3) && tutorial_->isTurnCount(1) &&
           !nux_->isComplete("WarlockZoneEnemy");
}

bool LessonLocks::isLockHudExceptCards() const {
    if (restrict_->mustWaitToEndTurn) return true;
    if (tutorial_->isTutorialNumber(1)) return isFirstLessonUnfinished();
    return tutorial_->isTutorialNumber(2) && tutorial_->isTurnCount(2) &&
           !nux_->isComplete("PiratePlayedUnit");
}

/// Only as long as there is something to do: whoever comes back to the lesson, or on with it on
/// another device, may have done all that it waits for.
bool LessonLocks::isFirstLessonUnfinished() const {
    if (tutorial_->isTurnCount(1)) return !nux_->isComplete("SubmitButton") && turn_->leftToDo();
    return tutorial_->isTurnCount(3) && !nux_->isComplete("SecondTurnIntro") &&
           turn_->canPlayCard();
}

bool LessonLocks::forbidsCard(const HandCard& card) const {
    if (!card || !match_->current()) return true;
    const Spell* const spell = content_->card(card->name);
    const bool isPiece = spell && !spell->unitOrBuildingDisplay.empty();
    return (restrict_->forceSpellAttack() && isPiece) || restrict_->forceMove ||
           restrict_->forceAttackTarget || restrict_->forceAttackAny ||
           restrict_->preventAllActions();
}

bool LessonLocks::forbidControls(const Piece& piece) const {
    if (!tutorial_->isTutorialNumber(3)) return false;
    if (restrict_->forceTapInstance) return piece != restrict_->forceTapInstance;
    return isLockHudIncludingCards() && !restrict_->pathRequired;
}

bool LessonLocks::forbidsTooltips() const {
    return tutorial_->isTutorialNumber(1) || restrict_->forceTapInstance;
}

bool LessonLocks::waitsForTap() const { return restrict_->forceTapInstance != nullptr; }

bool LessonLocks::isMustCompleteMoveStep() const {
    if (restrict_->pathRequired) return true;
    return tutorial_->isTutorialNumber(1) && tutorial_->isTurnCount(1) &&
           !nux_->isComplete("Track_MovedUnit") && !nux_->isComplete("SubmitButton");
}

}  // namespace quill

#include "client/core/controls/TurnAnalysis.h"

#include <algorithm>

#include "client/core/controls/InstanceCanActStrategy.h"
#include "rules/play/casting/AllowSpellStrategy.h"
#include "rules/play/movement/UnitMovingTracker.h"
#include "rules/play/tutorial/NuxModel.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/UnitInstance.h"

namespace quill {

INJECTABLE(TurnAnalysis)

Pieces TurnAnalysis::ownPieces() const {
    Pieces pieces = match_->getCombatObjects();
    std::erase_if(
        pieces, [player = player_->id()](const Piece& piece) { return piece->owner() != player; });
    return pieces;
}

bool TurnAnalysis::canAct(const Piece& piece) const {
    return pieces_->canAct(piece) || moving_->isMoving(piece);
}

bool TurnAnalysis::hasValidActionsRemaining() const {
    return std::ranges::any_of(ownPieces(), [this](const Piece& piece) { return canAct(piece); }) ||
           canPlayCard();
}

bool TurnAnalysis::canPlayCard() const {
    return std::ranges::any_of(match_->getSpells(player_->id()),
                               [this](const HandCard& card) { return !allow_->check(card); });
}

bool TurnAnalysis::canUnitMove() const {
    return std::ranges::any_of(ownPieces(),
                               [this](const Piece& piece) { return pieces_->canMove(piece); });
}

bool TurnAnalysis::canUnitAttack() const {
    return std::ranges::any_of(ownPieces(),
                               [this](const Piece& piece) { return pieces_->canAttack(piece); });
}

const char* TurnAnalysis::leftToDo() const {
    if (canPlayCard()) return "tutorial.stillPlayCards";
    if (canUnitMove()) return "tutorial.stillUnitMove";
    return canUnitAttack() ? "tutorial.stillUnitAct" : nullptr;
}

bool TurnAnalysis::isNoUnitActionTaken() const {
    return std::ranges::none_of(ownPieces(), [this](const Piece& piece) {
        return std::dynamic_pointer_cast<UnitInstance>(piece) && !canAct(piece);
    });
}

bool TurnAnalysis::tutorialLockEndTurn() const {
    // The lessons of today trust their players.
    const bool isStrict =
        tutorial_->isTutorialMatchNamed("1") || tutorial_->isTutorialMatchNamed("2");
    return (isStrict && hasValidActionsRemaining()) ||
           (tutorial_->isAnyTutorialMatch() && nux_->cantEndTurnYet);
}

}  // namespace quill

#pragma once

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AllowSpellStrategy;
class CurrentPlayer;
class InstanceCanActStrategy;
class IsTutorialStrategy;
class MatchModel;
class NuxModel;
class UnitMovingTracker;

/// What is left to do for the player here in this turn.
class TurnAnalysis {
public:
    bool hasValidActionsRemaining() const;
    bool canPlayCard() const;
    bool canUnitMove() const;
    bool canUnitAttack() const;
    /// The key of a text that names the first thing left to do; null when there is none.
    const char* leftToDo() const;
    /// Whether every unit of the player can still act.
    bool isNoUnitActionTaken() const;
    /// Whether the tutorial keeps the player from ending the turn.
    bool tutorialLockEndTurn() const;

private:
    Pieces ownPieces() const;
    bool canAct(const Piece& piece) const;

    Inject<AllowSpellStrategy> allow_;
    Inject<CurrentPlayer> player_;
    Inject<InstanceCanActStrategy> pieces_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchModel> match_;
    Inject<NuxModel> nux_;
    Inject<UnitMovingTracker> moving_;
};

}  // namespace quill

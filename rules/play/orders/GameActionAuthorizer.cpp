/*
 * Answers what the player here may do from the current state at each call; no answer is stored.
 * PlayerFreedom builds three levels on one another: canAct(), then hasTurn(), then canOrder().
 * Questions about the player's own pieces go through canControlInstance(), which adds ownership
 * and a look into the queue to canOrder(), while choosing a card asks no more than hasTurn(). The
 * target of a card is checked with canAct() alone.
 */
#include "rules/play/orders/GameActionAuthorizer.h"

#include <algorithm>

#include "rules/play/casting/AllowSpellStrategy.h"
#include "rules/play/combat/StrikeRules.h"
#include "rules/play/effects/CombatActionStrategy.h"
#include "rules/play/movement/UnitMovingTracker.h"
#include "rules/play/targets/SpellTargetStrategy.h"
#include "rules/play/turns/TurnManager.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/actions/PlaybackStateModel.h"
#include "rules/state/match/ActionQueue.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/ReplayStrategy.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(GameActionAuthorizer)

/// What the player here may do, be it with pieces or cards.
class PlayerFreedom {
public:
    /// Whether they may act at all.
    bool canAct() const {
        return !playback_->playing() && !replay_->isReplay() && !victory_->lockActions();
    }
    bool hasTurn() const { return canAct() && turn_->isPlayerTurn(); }
    /// Whether pieces still follow orders: nobody has won, and the turn doesn't end.
    bool canOrder() const {
        // Choosing a card asks only hasTurn(), so the conditions added here hold back the pieces
        // alone.
        return hasTurn() && victory_->quickVictor().empty() && !queue_->isEndTurnInProgress() &&
               !queue_->isSurrenderInProgress();
    }

private:
    Inject<ActionQueue> queue_;
    Inject<PlaybackStateModel> playback_;
    Inject<ReplayStrategy> replay_;
    Inject<TurnManager> turn_;
    Inject<VictoryManager> victory_;
};

INJECTABLE(PlayerFreedom)

bool GameActionAuthorizer::actionAllowed() const { return freedom_->canAct(); }

bool GameActionAuthorizer::mayOrder() const { return freedom_->canOrder(); }

// Asks the tracker first and then the whole queue, so a move counts as soon as it is queued, even
// if other actions still run before it.
bool GameActionAuthorizer::isMoveInProgress(const Piece& piece) const {
    if (moving_->isMoving(piece)) return true;
    return std::ranges::any_of(queue_->getAll(), [&](const Action& action) {
        // A cast to another kind of action gives null. MoveAndAttackAction is looked for here and
        // in isAttackInProgress(), so one such action makes its piece count as both moving and
        // attacking.
        const auto* move = dynamic_cast<const MovementAction*>(action.get());
        const auto* both = dynamic_cast<const MoveAndAttackAction*>(action.get());
        return (move && move->unit == piece->id()) || (both && both->actor == piece->id());
    });
}

bool GameActionAuthorizer::isAttackInProgress(const Piece& piece) const {
    return std::ranges::any_of(queue_->getAll(), [&](const Action& action) {
        const auto* attack = dynamic_cast<const AttackAction*>(action.get());
        const auto* both = dynamic_cast<const MoveAndAttackAction*>(action.get());
        return (attack && attack->actor == piece->id()) || (both && both->actor == piece->id());
    });
}

bool GameActionAuthorizer::canControlInstance(const Piece& piece, bool ignoreAnimation) const {
    // The test for null must stay first, since the owner and the searches of the queue read from
    // the piece.
    return piece && piece->owner() == player_->id() && freedom_->canOrder() &&
           (ignoreAnimation || (!isMoveInProgress(piece) && !isAttackInProgress(piece)));
}

bool GameActionAuthorizer::canMove(const Piece& piece) const {
    return canControlInstance(piece) && !piece->isDead() && !piece->isBuilding() &&
           actions_->canWalk(piece);
}

bool GameActionAuthorizer::selectable(const Piece& piece, bool ignoreAnimation) const {
    // canMove() is asked without `ignoreAnimation`, so a piece still in motion gets through only
    // by hasAction().
    return canControlInstance(piece, ignoreAnimation) &&
           (strikes_->hasAction(piece) || canMove(piece));
}

bool GameActionAuthorizer::canUseAction(const Piece& piece, bool ignoreAnimation) const {
    return canControlInstance(piece, ignoreAnimation) && strikes_->hasAction(piece) &&
           !actions_->hasUsedAllActions(piece);
}

bool GameActionAuthorizer::canBeActionTarget(const Piece& actor, const Piece& target) const {
    // The two pieces are held to different rules: the actor must be neither moving nor attacking,
    // while the target only must not move. A target with an attack of its own in the queue can
    // still be chosen.
    return strikes_->allows(actor, target) && !isMoveInProgress(target) && canUseAction(actor);
}

bool GameActionAuthorizer::canSelectSpell() const { return freedom_->hasTurn(); }

bool GameActionAuthorizer::canUseSpell(const HandCard& card) const {
    // A result from check() speaks against the card, hence the negation.
    return canSelectSpell() && !allow_->check(card);
}

bool GameActionAuthorizer::canUseSpellOnTarget(std::string_view cardName, const HandCard& card,
                                               const Piece& target) const {
    // Doesn't ask itself who has the turn; canUseSpell() does that.
    return target && actionAllowed() && !isMoveInProgress(target) &&
           cardTargets_->canBeSpellTarget(cardName, card, target, player_->id());
}

}  // namespace quill

#pragma once

#include <memory>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class CombatActionStrategy;
class DoAttack;
class DoHeal;
class MatchModel;

/// Carries out an attack, or a heal when both pieces have one owner. The piece can't move any more
/// afterwards.
class DoAttackOrHeal : public BusListener {
public:
    Chain<ActionEnd> execute(std::shared_ptr<AttackAction> action);
    /// After the piece has walked.
    Chain<ActionEnd> executeFromCombined(std::shared_ptr<MoveAndAttackAction> action);

private:
    Chain<ActionEnd> executeForTargets(Action action, Piece actor, Piece target);
    Piece findLiving(std::string_view id) const;

    Inject<CombatActionStrategy> actions_;
    Inject<DoAttack> attack_;
    Inject<DoHeal> heal_;
    Inject<MatchModel> match_;
};

}  // namespace quill

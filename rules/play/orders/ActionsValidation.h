#pragma once

#include <optional>

#include "base/Inject.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/actions/Refusal.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttackAction;
class CastValidation;
class CombatActionStrategy;
class CreateCombinedMoveAndAttack;
class MatchModel;
class MoveAndAttackAction;
class PathAction;
class Pathing;
class StrikeRules;
class VictoryManager;

/// Whether the rules let an action of the player here run now. The server asks the same before it
/// believes a client, so whatever passes here is done there too.
class ActionsValidation {
public:
    /// Nothing, or why not.
    std::optional<Refusal> check(const Action& action) const;
    bool isValid(const Action& action) const { return !check(action); }

private:
    /// The piece that acts; null when it can do nothing for the player now.
    Piece findActor(const IAction& action, std::string_view id) const;
    std::optional<Refusal> checkMove(const PathAction& move, const std::string& unit) const;
    std::optional<Refusal> checkAttack(const AttackAction& attack) const;
    std::optional<Refusal> checkMoveAndAttack(const MoveAndAttackAction& action) const;

    Inject<CastValidation> casts_;
    Inject<CombatActionStrategy> actions_;
    Inject<CreateCombinedMoveAndAttack> combined_;
    Inject<MatchModel> match_;
    Inject<Pathing> pathing_;
    Inject<StrikeRules> strikes_;
    Inject<VictoryManager> victory_;
};

}  // namespace quill

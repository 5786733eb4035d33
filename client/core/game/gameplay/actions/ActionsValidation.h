/*
 * Offers a single public question, isValid, over private checks that it picks from by the action's
 * type. The class has no state besides its injected collaborators, so an answer holds only for the
 * moment of the call.
 */
#pragma once

#include "core/game/gameplay/actions/IAction.h"
#include "core/game/gameplay/map/Tile.h"
#include "core/game/gameplay/map_objects/Piece.h"
#include "framework/injector/Inject.h"

namespace client {

// Forward declarations keep these headers out of the files that include this one.
class AllowSpellStrategy;
class AttackAction;
class AttackRangeStrategy;
class AttributeProvider;
class CombatActionStrategy;
class HealRangeStrategy;
class MatchModel;
class ModifySpellModel;
class MoveAndAttackAction;
class PathAction;
class Pathing;
class SpellAction;
class SpellTargetStrategy;
class ValidPositionStrategy;
class VictoryManager;

/// Whether the rules let an action of the player here run now.
class ActionsValidation {
public:
    bool isValid(const Action& action) const;

private:
    bool isValidCast(const SpellAction& cast) const;
    bool isValidTarget(const SpellAction& cast) const;
    bool isValidTile(const SpellAction& cast, Tile tile) const;
    // Takes the id apart from the path, because a move keeps it in unit and a move with an attack
    // in actor.
    bool isValidMove(const PathAction& move, const std::string& unit) const;
    bool isValidAttack(const AttackAction& attack) const;
    bool isValidMoveAndAttack(const MoveAndAttackAction& action) const;
    // Reads the owner through the piece, so callers test for null first.
    bool hasTurn(const Piece& piece) const;

    Inject<AllowSpellStrategy> allow_;
    Inject<AttackRangeStrategy> attackRange_;
    Inject<AttributeProvider> attributes_;
    Inject<CombatActionStrategy> actions_;
    Inject<HealRangeStrategy> healRange_;
    Inject<MatchModel> match_;
    Inject<ModifySpellModel> modifySpells_;
    Inject<Pathing> pathing_;
    Inject<SpellTargetStrategy> targets_;
    Inject<ValidPositionStrategy> positions_;
    Inject<VictoryManager> victory_;
};

}  // namespace client

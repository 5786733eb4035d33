#pragma once

#include <optional>

#include "base/Inject.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/actions/Refusal.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AllowSpellStrategy;
class AttackAction;
class AttackRangeStrategy;
class AttributeProvider;
class CombatActionStrategy;
class GameActionAuthorizer;
class MatchContent;
class MatchModel;
class ModifySpellModel;
class MoveAndAttackAction;
class PathAction;
class Pathing;
class PlayerSpells;
class SpellAction;
class SpellTargetStrategy;
class StrikeRefusal;
class ValidPositionStrategy;
class VictoryManager;

/// Whether the rules let an action of the player here run now. The server asks the same before it
/// believes a client, so whatever passes here is done there too.
class ActionsValidation {
public:
    /// Nothing, or why not.
    std::optional<Refusal> check(const Action& action) const;
    bool isValid(const Action& action) const { return !check(action); }

private:
    std::optional<Refusal> checkCast(const SpellAction& cast) const;
    bool isPaidInCards(const SpellAction& cast, const PlayerSpells& hand) const;
    bool isValidTarget(const SpellAction& cast) const;
    bool isValidTile(const SpellAction& cast, Tile tile) const;
    /// The piece that acts; null when it can do nothing for the player now.
    Piece findActor(const IAction& action, std::string_view id) const;
    std::optional<Refusal> checkMove(const PathAction& move, const std::string& unit) const;
    bool isWalk(const Piece& piece, const TileList& path) const;
    std::optional<Refusal> checkAttack(const AttackAction& attack) const;
    std::optional<Refusal> checkMoveAndAttack(const MoveAndAttackAction& action) const;

    Inject<AllowSpellStrategy> allow_;
    Inject<AttackRangeStrategy> attackRange_;
    Inject<AttributeProvider> attributes_;
    Inject<CombatActionStrategy> actions_;
    Inject<GameActionAuthorizer> authorizer_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<ModifySpellModel> modifySpells_;
    Inject<Pathing> pathing_;
    Inject<SpellTargetStrategy> targets_;
    Inject<StrikeRefusal> strikes_;
    Inject<ValidPositionStrategy> positions_;
    Inject<VictoryManager> victory_;
};

}  // namespace quill

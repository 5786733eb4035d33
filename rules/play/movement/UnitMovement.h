#pragma once

#include <memory>
#include <optional>
#include <string>

#include "base/Chain.h"
#include "rules/play/movement/ForcedMovement.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class ExecuteSpellsFromList;
class CombatActionModel;
class CombatAnimator;
class CurrentPlayer;
class EffectsManager;
class MapObjectIndex;
class NuxModel;
class Pathing;

/// Moves pieces, and carries out the walks of players with all that happens on the way.
class UnitMovement : public ForcedMovement {
public:
    Chain<ActionEnd> execute(std::shared_ptr<MovementAction> action);
    /// False for an invalid move, which changes nothing.
    Chain<bool> executeFromMoveAndAttack(std::shared_ptr<MoveAndAttackAction> action);

private:
    using WalkPtr = UnitMovingTracker::WalkPtr;
    enum class WalkEnd { INVALID, ARRIVED, INTERRUPTED };

    Chain<WalkEnd> walk(std::shared_ptr<PathAction> action, std::string unitId);
    void depart(const Piece& unit, Tile destination);
    Chain<> stepOn(WalkPtr walk, Tile tile);
    /// Back to where the unit can stay. `walked` are the tiles from its start to where it is.
    Chain<> retreat(WalkPtr walk, TileList walked);
    void settle(const Piece& unit, Tile destination);

    Inject<ExecuteSpellsFromList> casts_;
    Inject<CombatActionModel> actions_;
    Inject<CombatAnimator> animator_;
    Inject<CurrentPlayer> player_;
    Inject<EffectsManager> manager_;
    Inject<MapObjectIndex> index_;
    Inject<NuxModel> tutorial_;
    Inject<Pathing> pathing_;
};

}  // namespace quill

#pragma once

#include <memory>
#include <optional>

#include "base/Inject.h"
#include "rules/play/movement/Pathing.h"
#include "rules/state/actions/Refusal.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttackRangeStrategy;
class AttackTargetStrategy;
class AttributeProvider;
class GameActionAuthorizer;
class MoveAndAttackAction;
class StrikeRules;
struct PlayerChoice;

/// Finds the tile from which a piece can act on a target that it doesn't reach from where it
/// stands. `movementMap` is where the piece can go.
class CreateCombinedMoveAndAttack {
public:
    /// Null when there is no such tile, or the piece may not do both now.
    std::shared_ptr<MoveAndAttackAction> getAction(const Piece& actor,
                                                   const PathingNodeMap2D& movementMap,
                                                   const Piece& target) const;
    bool canActorDoMoveAndAttack(const Piece& actor) const;
    /// What keeps the actor from reaching the target once it has walked to that tile, if anything.
    std::optional<Refusal> getRefusalFrom(Tile tile, const Piece& actor, const Piece& target) const;
    /// All tiles from which an actor that can do both reaches the target, by x, then by y.
    TileList getTiles(const Piece& actor, const PathingNodeMap2D& movementMap,
                      const Piece& target) const;
    /// For an actor that can.
    bool isValid(const Piece& actor, const PathingNodeMap2D& movementMap,
                 const Piece& target) const {
        return findTile(actor, movementMap, target).has_value();
    }

private:
    /// From where the target can be reached, whether the actor gets there or not.
    struct Places {
        std::optional<Refusal> getRefusal(Tile tile) const;
        bool contains(Tile tile) const { return !getRefusal(tile); }

        Piece target;
        std::int32_t nearest;
        std::int32_t farthest;
        bool isBlocking;
    };
    Places getPlaces(const Piece& actor, const Piece& target) const;
    /// None when the actor is far away, or can't act on the target from anywhere.
    std::optional<Places> findPlaces(const Piece& actor, const Piece& target) const;
    std::optional<Tile> findTile(const Piece& actor, const PathingNodeMap2D& movementMap,
                                 const Piece& target) const;

    Inject<AttackRangeStrategy> range_;
    Inject<AttackTargetStrategy> targets_;
    Inject<AttributeProvider> attributes_;
    Inject<GameActionAuthorizer> authorizer_;
    Inject<PlayerChoice> choice_;
    Inject<StrikeRules> strikes_;
};

}  // namespace quill

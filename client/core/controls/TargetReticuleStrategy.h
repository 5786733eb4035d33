#pragma once

#include "base/Inject.h"
#include "rules/state/map/BooleanMap2D.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttributeProvider;
class CreateCombinedMoveAndAttack;
class GameActionAuthorizer;
class MatchModel;
class SpellInterfaceModel;
class SpellTargetStrategy;
class StrikeRules;
struct MovementPathingCache;
struct PlayerChoice;

/// What the player's choice can reach, be it a piece or a card.
class TargetReticuleStrategy {
public:
    Pieces getDisplayTargets() const;
    /// Within range of a piece that can still act but no longer move.
    BooleanMap2D getTileDisplay() const;
    /// Whether the piece can attack or heal anybody from where it stands.
    bool hasUnitActionTargets(const Piece& piece) const;

private:
    /// With those that the actor reaches by moving first.
    Pieces targetsOf(const Piece& actor) const;
    Pieces targetsOfCard() const;

    Inject<AttributeProvider> attributes_;
    Inject<CreateCombinedMoveAndAttack> combined_;
    Inject<GameActionAuthorizer> authorizer_;
    Inject<MatchModel> match_;
    Inject<MovementPathingCache> movement_;
    Inject<PlayerChoice> choice_;
    Inject<SpellInterfaceModel> cards_;
    Inject<SpellTargetStrategy> cardTargets_;
    Inject<StrikeRules> strikes_;
};

}  // namespace quill

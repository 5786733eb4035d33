#pragma once

#include "base/Inject.h"
#include "rules/state/map/BooleanMap2D.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttackTargetStrategy;
class AttributeProvider;
class CreateCombinedMoveAndAttack;
class CurrentPlayer;
class GameActionAuthorizer;
class HealTargetStrategy;
class MatchModel;
class SpellInterfaceModel;
class SpellTargetStrategy;
class ValidPositionStrategy;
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
    Pieces targetsOf(const Piece& actor) const;
    /// Adds those that the actor reaches by moving first.
    void addDistantTargets(const Piece& actor, Pieces& targets) const;
    Pieces targetsOfCard() const;

    Inject<AttackTargetStrategy> attacks_;
    Inject<AttributeProvider> attributes_;
    Inject<CreateCombinedMoveAndAttack> combined_;
    Inject<CurrentPlayer> player_;
    Inject<GameActionAuthorizer> authorizer_;
    Inject<HealTargetStrategy> heals_;
    Inject<MatchModel> match_;
    Inject<MovementPathingCache> movement_;
    Inject<PlayerChoice> choice_;
    Inject<SpellInterfaceModel> cards_;
    Inject<SpellTargetStrategy> cardTargets_;
    Inject<ValidPositionStrategy> positions_;
};

}  // namespace quill

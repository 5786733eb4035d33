#pragma once

#include "client/core/controls/BoardCommands.h"

namespace quill {

class ActionsValidation;
class AttackDamageStrategy;
class CreateCombinedMoveAndAttack;
class GameActionAuthorizer;
class MatchModel;
class Pathing;
struct MovementPathingCache;
struct PlayerChoice;

/// What it means to touch a piece.
class CombatObjectClickStrategy {
public:
    /// For the selected piece.
    BoardCommands getTapEvents(const Piece& tapped) const;
    /// For the piece that the finger comes from.
    BoardCommands getDragEvents(const Piece& target) const;

private:
    BoardCommands order(const Piece& actor, const Piece& target) const;
    Action moveAndAttack(const Piece& actor, const Piece& target) const;

    Inject<ActionsValidation> validation_;
    Inject<AttackDamageStrategy> damage_;
    Inject<CreateCombinedMoveAndAttack> combined_;
    Inject<GameActionAuthorizer> authorizer_;
    Inject<MatchModel> match_;
    Inject<MovementPathingCache> shown_;
    Inject<Pathing> pathing_;
    Inject<PlayerChoice> choice_;
};

}  // namespace quill

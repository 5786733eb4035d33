#pragma once

#include "client/core/controls/BoardCommands.h"
#include "rules/state/cards/PlayerSpell.h"
#include "rules/state/map/Tile.h"

namespace quill {

class ActionsValidation;
class CurrentPlayer;
class GameActionAuthorizer;
class Pathing;
class SpellInterfaceModel;
struct PlayerChoice;

/// What it means to touch a tile on which the player sees nobody.
class GroundClickStrategy {
public:
    /// For the selected piece, or the card that is held.
    BoardCommands getEvents(Tile tile) const;
    /// For the piece that the finger comes from.
    BoardCommands getDragEvents(Tile tile) const;

private:
    BoardCommands move(const Piece& unit, Tile tile) const;
    Action moveTo(const Piece& unit, Tile tile) const;
    BoardCommands cast(const HandCard& card, Tile tile) const;

    Inject<CurrentPlayer> player_;
    Inject<GameActionAuthorizer> authorizer_;
    Inject<Pathing> pathing_;
    Inject<PlayerChoice> choice_;
    Inject<SpellInterfaceModel> cards_;
    Inject<ActionsValidation> validation_;
};

}  // namespace quill

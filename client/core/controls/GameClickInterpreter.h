#pragma once

#include "client/core/controls/BoardCommands.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class CombatObjectClickStrategy;
class CurrentPlayer;
class GetMainBase;
class GroundClickStrategy;
class LessonLocks;
class MapObjectIndex;
class PointedTiles;
class StealthDisplayStrategy;
struct BoardPointer;
struct PlayerChoice;

/// What the player means who points at the board.
class GameClickInterpreter {
public:
    /// Whom the player sees on the tile: where an enemy hides, it looks empty.
    Piece instanceFromTilePt(Tile tile) const;
    /// The same, but nobody while a lesson speaks of another piece.
    Piece touchableAt(Tile tile) const;
    Piece enemyAt(Tile tile) const;
    /// What a tap there brings about, for the selected piece or the card that is held.
    BoardCommands tap(Tile tile) const;
    Tile tileBelow(const BoardPointer& pointer) const;
    /// That tile, or the one of the figure that is drawn there. Who points at the towers of a
    /// castle in reach means to strike it, not to walk behind it.
    Tile meantBy(const BoardPointer& pointer) const;
    /// Whose figure is drawn there, whatever the tile behind it offers.
    Piece figureAt(const BoardPointer& pointer) const;

private:
    bool offers(Tile tile) const;
    bool isEnemyCastle(Tile tile) const;

    Inject<CombatObjectClickStrategy> pieceTaps_;
    Inject<CurrentPlayer> player_;
    Inject<GetMainBase> castles_;
    Inject<GroundClickStrategy> groundTaps_;
    Inject<LessonLocks> lesson_;
    Inject<MapObjectIndex> index_;
    Inject<PlayerChoice> choice_;
    Inject<PointedTiles> pointed_;
    Inject<StealthDisplayStrategy> stealth_;
};

}  // namespace quill

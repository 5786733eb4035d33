#pragma once

#include "client/views/board/BaseTileFeedback.h"
#include "rules/pieces/Piece.h"

namespace quill {

class CreateCombinedMoveAndAttack;
class CurrentPlayer;
class GameScreen;
class GetTileDisplayPoint;
class MapObjectIndex;
class MatchModel;
class Pathing;
class PlayerSpellInterface;
class SpellInterfaceModel;
class SpellModel;
class TargetReticuleStrategy;
class UnitMoveAttackTilesFeedback;
class UnitMoveTilesFeedback;
class ValidPositionStrategy;
struct BoardPointer;
struct MovementPathingCache;
struct PlayerChoice;

/// Marks the tiles on which the next order would act, under the pointer.
class MouseoverTilesFeedback : public BaseTileFeedback {
public:
    MouseoverTilesFeedback();
    void postConstruct();

private:
    void onMove(const BoardPointer& pointer);
    void hideUnneeded();
    bool isNeeded() const;
    BooleanMap2D tilesFor(Tile tile) const;
    BooleanMap2D tilesOfCard(Tile tile) const;
    bool canActOn(const Piece& actor, Tile tile) const;

    Inject<CreateCombinedMoveAndAttack> combined_;
    Inject<CurrentPlayer> player_;
    Inject<GameScreen> screen_;
    Inject<GetTileDisplayPoint> points_;
    Inject<MapObjectIndex> index_;
    Inject<MatchModel> match_;
    Inject<MovementPathingCache> movement_;
    Inject<Pathing> pathing_;
    Inject<PlayerChoice> choice_;
    Inject<PlayerSpellInterface> play_;
    Inject<SpellInterfaceModel> cards_;
    Inject<SpellModel> spells_;
    Inject<TargetReticuleStrategy> targets_;
    Inject<UnitMoveAttackTilesFeedback> attackTiles_;
    Inject<UnitMoveTilesFeedback> moveTiles_;
    Inject<ValidPositionStrategy> positions_;
    Tile last_;
};

}  // namespace quill

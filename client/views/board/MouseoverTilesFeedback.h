#pragma once

#include "client/views/board/BaseTileFeedback.h"
#include "rules/state/cards/PlayerSpell.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class CreateCombinedMoveAndAttack;
class CurrentPlayer;
class GameScreen;
class LandingFigure;
class MapObjectIndex;
class MatchContent;
class MatchModel;
class Pathing;
class PlayerSpellInterface;
class PointedTiles;
class SpellInterfaceModel;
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
    void aim(const HandCard& card, Tile tile);
    BooleanMap2D tilesAround(const HandCard& card, Tile centre) const;
    bool canActOn(Tile tile) const;
    bool canActOn(const Piece& actor, Tile tile) const;

    Inject<CreateCombinedMoveAndAttack> combined_;
    Inject<CurrentPlayer> player_;
    Inject<GameScreen> screen_;
    Inject<LandingFigure> landing_;
    Inject<MapObjectIndex> index_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<MovementPathingCache> movement_;
    Inject<Pathing> pathing_;
    Inject<PlayerChoice> choice_;
    Inject<PlayerSpellInterface> play_;
    Inject<PointedTiles> pointed_;
    Inject<SpellInterfaceModel> cards_;
    Inject<TargetReticuleStrategy> targets_;
    Inject<UnitMoveAttackTilesFeedback> attackTiles_;
    Inject<UnitMoveTilesFeedback> moveTiles_;
    Inject<ValidPositionStrategy> positions_;
    TileList last_;
};

}  // namespace quill

#pragma once

#include "base/BusListener.h"
#include "client/views/board/TileFeedbacks.h"
#include "rules/state/cards/PlayerSpell.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class CombatObjectDisplay;
class GameClickInterpreter;
class LandingFigure;
class MatchModel;
class ObjectView;
class PlatformConstants;
class PlayerSpellInterface;
class PointedTiles;
class SpellDropStrategy;
class WorldDisplay;
struct BoardPointer;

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
    void aim(Tile tile);

    Inject<GameClickInterpreter> clicks_;
    Inject<LandingFigure> landing_;
    Inject<PlayerSpellInterface> play_;
    Inject<PointedTiles> pointed_;
    Inject<SpellDropStrategy> drops_;
    Inject<SpellInterfaceModel> cards_;
    Inject<TargetReticuleStrategy> targets_;
    Inject<UnitMoveAttackTilesFeedback> attackTiles_;
    Inject<UnitMoveTilesFeedback> moveTiles_;
    TileList last_;
};

/// Lets those step back who stand before the piece under the mouse.
class StandAside : public BusListener {
public:
    void postConstruct();

private:
    void onMove(const BoardPointer& pointer);
    void lookAt(const Piece& piece);

    Inject<CombatObjectDisplay> display_;
    Inject<MatchModel> match_;
    Inject<ObjectView> objects_;
    Inject<PlatformConstants> platform_;
    Inject<PointedTiles> pointed_;
    Inject<WorldDisplay> world_;
    Piece piece_;  // under the mouse
};

}  // namespace quill

/*
 * Keeps the marks under the pointer in step with the order being prepared, building on
 * BaseTileFeedback for the drawing. Events drive it, and the injected models tell it what is going
 * on.
 */
#pragma once

#include "client/views/board/TileFeedbacks.h"
#include "rules/state/cards/PlayerSpell.h"

namespace quill {

class LandingFigure;
class PlayerSpellInterface;
class PointedTiles;
class SpellDropStrategy;
struct BoardPointer;
struct PlayerChoice;

/// Marks the tiles on which the next order would act, under the pointer.
class MouseoverTilesFeedback : public BaseTileFeedback {
public:
    MouseoverTilesFeedback();
    // Registers the listeners; before it has run, no event reaches this object.
    void postConstruct();

private:
    void onMove(const BoardPointer& pointer);
    void hideUnneeded();
    bool isNeeded() const;
    void aim(const HandCard& card, Tile tile);
    void aim(const TileList& pointed);

    Inject<LandingFigure> landing_;
    Inject<PlayerChoice> choice_;
    Inject<PlayerSpellInterface> play_;
    Inject<PointedTiles> pointed_;
    Inject<SpellDropStrategy> drops_;
    Inject<SpellInterfaceModel> cards_;
    Inject<TargetReticuleStrategy> targets_;
    Inject<UnitMoveTilesFeedback> moveTiles_;
    // The tiles pointed at when a move was last handled, for telling whether the next move changes
    // anything.
    TileList last_;
};

}  // namespace quill

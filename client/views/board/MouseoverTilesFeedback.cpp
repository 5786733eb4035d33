/*
 * Marks the tiles an order would act on as the pointer moves over the board. Each mouse move is
 * turned into a list of pointed tiles; with a card in play aim asks the validator for its target,
 * otherwise canActOn tests tiles for the selected or dragged piece or for the shown attack
 * targets. Card targets that are places also get a landing figure. The other events lead to
 * hideUnneeded, which clears the marks once isNeeded says no.
 */
#include "client/views/board/MouseoverTilesFeedback.h"

#include <algorithm>

#include "base/Split.h"
#include "client/core/board/EngineMouseEvent.h"
#include "client/core/board/GameWorldLayers.h"
#include "client/core/controls/PlayerSpellInterface.h"
#include "client/core/controls/PointedTiles.h"
#include "client/core/controls/SpellInterfaceModel.h"
#include "client/core/controls/TargetReticuleStrategy.h"
#include "client/views/board/LandingFigure.h"
#include "client/views/board/UnitMoveAttackTilesFeedback.h"
#include "client/views/board/UnitMoveTilesFeedback.h"
#include "platform/data/Numbers.h"
#include "rules/play/movement/MovementPathingCache.h"
#include "rules/play/movement/Pathing.h"
#include "rules/play/movement/PathingEvent.h"
#include "rules/play/orders/CreateCombinedMoveAndAttack.h"
#include "rules/play/targets/ValidPositionStrategy.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/PlayerChoice.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/MapObjectIndex.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/TurnEvent.h"
#include "rules/state/outside/GameScreen.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(MouseoverTilesFeedback)

MouseoverTilesFeedback::MouseoverTilesFeedback()
    : BaseTileFeedback({"mouseoverTile", TileColours::POINTER, 0.7, GameWorldLayers::TILES_OVER}) {}

// These five events share one handler because it asks isNeeded itself and so needs nothing from
// the event.
void MouseoverTilesFeedback::postConstruct() {
    listen(EngineMouseEvent::MOUSE_MOVE, &MouseoverTilesFeedback::onMove);
    listen(CARD_SELECTION_UPDATE, &MouseoverTilesFeedback::hideUnneeded);
    listen(ActionEvent::QUEUE, &MouseoverTilesFeedback::hideUnneeded);
    listen(PathingEvent::HIDE_MOVE_PATHS, &MouseoverTilesFeedback::hideUnneeded);
    listen(TurnEvent::NEW_TURN, &MouseoverTilesFeedback::hideUnneeded);
    listen(PathingEvent::SHOW_MOVE_PATHS, &MouseoverTilesFeedback::hideUnneeded);
}

bool MouseoverTilesFeedback::isNeeded() const {
    // There must be a current match, and one of three things going on: a card being played, move
    // tiles showing or attack tiles showing.
    return match_->current() &&
           (cards_->playingSpell() || moveTiles_->isShowing() || attackTiles_->isShowing());
}

void MouseoverTilesFeedback::hideUnneeded() {
    if (isNeeded()) return;
    hideAll();
    landing_->hide();
}

void MouseoverTilesFeedback::onMove(const BoardPointer& pointer) {
    if (!screen_->inGame()) return;
    const TileList pointed = isNeeded() ? pointed_->get(pointer) : TileList();
    // Moves that stay on the same tiles end here, which spares the pathing and validator calls
    // below.
    if (pointed == last_) return;
    last_ = pointed;
    if (pointed.empty()) {
        hideUnneeded();
    } else if (const HandCard& card = cards_->playingSpell()) {
        aim(card, play_->tileFor(card, pointed));
    } else {
        BooleanMap2D tiles;
        const auto isTarget = [this](Tile tile) { return canActOn(tile); };
        const Tile tile = PointedTiles::choose(pointed, isTarget);
        // The chosen tile is tested once more, so a tile that is no target leaves the map empty.
        tiles.setIfValid(isTarget(tile), tile.x, tile.y);
        show(tiles);
    }
}

bool MouseoverTilesFeedback::canActOn(Tile tile) const {
    if (moveTiles_->isShowing()) {
        // The order may come from a selected piece or from a dragged one; either may be unset,
        // which the overload below answers with false.
        return canActOn(choice_->selected, tile) || canActOn(choice_->dragged, tile);
    }
    const Piece occupant = index_->getOccupant(tile.x, tile.y);
    return occupant && std::ranges::count(targets_->getDisplayTargets(), occupant) > 0;
}

bool MouseoverTilesFeedback::canActOn(const Piece& actor, Tile tile) const {
    if (!actor) return false;
    // A tile counts if the actor can move there, or if somebody stands there whom it can walk up
    // to and hit in one order.
    if (pathing_->isValidMoveTarget(actor, movement_->movementMap, tile.x, tile.y)) return true;
    const Piece occupant = index_->getOccupant(tile.x, tile.y);
    return occupant && combined_->canActorDoMoveAndAttack(actor) &&
           combined_->isValid(actor, movement_->movementMap, occupant);
}

void MouseoverTilesFeedback::aim(const HandCard& card, Tile tile) {
    // The target comes as text in one of two forms: "3,4" splits into two parts and means the tile
    // at x 3, y 4, while anything else is looked up as the id of a piece. Cards that are
    // non-positional skip the validator.
    const std::string target =
        play_->isNonPositional(card) ? "" : play_->playFromDropValidator(card, tile);
    const auto place = split(target, ',');
    const Piece piece = match_->getExistingCombatObject(target);
    if (place.size() == 2) {
        const Tile centre{platform::toInt32(platform::toNumber(place[0])),
                          platform::toInt32(platform::toNumber(place[1]))};
        show(tilesAround(card, centre));
        landing_->show(card, centre);
    } else {
        BooleanMap2D tiles;
        // Without a piece of that id the map stays empty.
        if (piece) tiles.setIfValid(true, piece->x(), piece->y());
        show(tiles);
        // Here the card has no place to land on, so a figure left from an earlier move has to go.
        landing_->hide();
    }
}

/// Those on which the card would act.
BooleanMap2D MouseoverTilesFeedback::tilesAround(const HandCard& card, Tile centre) const {
    BooleanMap2D tiles;
    const Spell* const spell = content_->card(card->name);
    // Size is written as columns x rows, with "1x1" for cards that are unknown or give none.
    // Integer halving turns it into a reach to either side: "3x3" gives 3 / 2 = 1, so x runs from
    // centre.x - 1 to centre.x + 1, three columns. "1x1" gives 0, just the centre.
    const auto size = split(spell && !spell->target_size.empty() ? spell->target_size : "1x1", 'x');
    const std::int32_t columns = platform::toInt32(platform::toNumber(size.front())) / 2;
    const std::int32_t rows = platform::toInt32(platform::toNumber(size.back())) / 2;
    for (std::int32_t x = centre.x - columns; x <= centre.x + columns; ++x) {
        for (std::int32_t y = centre.y - rows; y <= centre.y + rows; ++y) {
            // Who arrives needs a free tile; others are hit wherever they stand.
            const bool isHit = columns > 0 || Tile{x, y} == centre;
            // Being free matters only when the area is one column wide, and then not for the
            // centre. With "1x3", columns is 0 and rows is 1: the centre is marked in any case,
            // the tiles above and below it if a piece may appear there. With "3x3", isHit holds
            // for all nine tiles.
            const bool isFree = positions_->isAppearsValidIgnoringStealth(x, y, player_->id());
            tiles.setIfValid(isHit || isFree, x, y);
        }
    }
    return tiles;
}

}  // namespace quill

#include "client/views/board/MouseoverTilesFeedback.h"

#include <algorithm>

#include "base/Split.h"
#include "client/core/board/EngineMouseEvent.h"
#include "client/core/board/GameWorldLayers.h"
#include "client/core/board/GetTileDisplayPoint.h"
#include "client/core/controls/PlayerSpellInterface.h"
#include "client/core/controls/SpellInterfaceModel.h"
#include "client/core/controls/TargetReticuleStrategy.h"
#include "client/views/board/UnitMoveAttackTilesFeedback.h"
#include "client/views/board/UnitMoveTilesFeedback.h"
#include "platform/data/Numbers.h"
#include "rules/actions/ActionEvent.h"
#include "rules/actions/PlayerChoice.h"
#include "rules/cards/Spell.h"
#include "rules/cards/SpellModel.h"
#include "rules/map/MapObjectIndex.h"
#include "rules/match/CurrentPlayer.h"
#include "rules/match/MatchModel.h"
#include "rules/movement/CreateCombinedMoveAndAttack.h"
#include "rules/movement/MovementPathingCache.h"
#include "rules/movement/Pathing.h"
#include "rules/movement/PathingEvent.h"
#include "rules/movement/ValidPositionStrategy.h"
#include "rules/outside/GameScreen.h"
#include "rules/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(MouseoverTilesFeedback)

MouseoverTilesFeedback::MouseoverTilesFeedback()
    : BaseTileFeedback({"mouseoverTile", 0xFF0000, 0.7, GameWorldLayers::TILES_OVER}) {}

void MouseoverTilesFeedback::postConstruct() {
    listen(EngineMouseEvent::MOUSE_MOVE, &MouseoverTilesFeedback::onMove);
    listen(CARD_SELECTION_UPDATE, &MouseoverTilesFeedback::hideUnneeded);
    listen(ActionEvent::QUEUE, &MouseoverTilesFeedback::hideUnneeded);
    listen(PathingEvent::HIDE_MOVE_PATHS, &MouseoverTilesFeedback::hideUnneeded);
    listen(PathingEvent::SHOW_MOVE_PATHS, &MouseoverTilesFeedback::hideUnneeded);
}

bool MouseoverTilesFeedback::isNeeded() const {
    return match_->current() &&
           (cards_->playingSpell() || moveTiles_->isShowing() || attackTiles_->isShowing());
}

void MouseoverTilesFeedback::hideUnneeded() {
    if (!isNeeded()) hideAll();
}

void MouseoverTilesFeedback::onMove(const BoardPointer& pointer) {
    if (!screen_->inGame()) return;
    const Tile tile = isNeeded() ? points_->flipTile(pointer.tile) : Tile();
    if (tile == last_) return;
    last_ = tile;
    show(isNeeded() ? tilesFor(tile) : BooleanMap2D());
}

BooleanMap2D MouseoverTilesFeedback::tilesFor(Tile tile) const {
    if (cards_->playingSpell()) return tilesOfCard(tile);
    BooleanMap2D tiles;
    bool isTarget = false;
    if (moveTiles_->isShowing()) {
        isTarget = canActOn(choice_->selected, tile) || canActOn(choice_->dragged, tile);
    } else {
        const Piece occupant = index_->getOccupant(tile.x, tile.y);
        isTarget = occupant && std::ranges::count(targets_->getDisplayTargets(), occupant) > 0;
    }
    tiles.setIfValid(isTarget, tile.x, tile.y);
    return tiles;
}

bool MouseoverTilesFeedback::canActOn(const Piece& actor, Tile tile) const {
    if (!actor) return false;
    if (pathing_->isValidMoveTarget(actor, movement_->movementMap, tile.x, tile.y)) return true;
    const Piece occupant = index_->getOccupant(tile.x, tile.y);
    return occupant && combined_->canActorDoMoveAndAttack(actor) &&
           combined_->isValid(actor, movement_->movementMap, occupant);
}

BooleanMap2D MouseoverTilesFeedback::tilesOfCard(Tile tile) const {
    BooleanMap2D tiles;
    const HandCard& card = cards_->playingSpell();
    if (play_->isNonPositional(card)) return tiles;
    const std::string aim = play_->playFromDropValidator(card, tile, false);
    const auto place = split(aim, ',');
    if (place.size() != 2) {
        const Piece target = match_->getExistingCombatObject(aim);
        if (target) tiles.setIfValid(true, target->x(), target->y());
        return tiles;
    }
    const Tile centre{platform::toInt32(platform::toNumber(place[0])),
                      platform::toInt32(platform::toNumber(place[1]))};
    const Spell* const spell = spells_->getSpell(card->name, match_->currentVersion());
    const auto size = split(spell && !spell->target_size.empty() ? spell->target_size : "1x1", 'x');
    const std::int32_t columns = platform::toInt32(platform::toNumber(size.front())) / 2;
    const std::int32_t rows = platform::toInt32(platform::toNumber(size.back())) / 2;
    for (std::int32_t x = centre.x - columns; x <= centre.x + columns; ++x) {
        for (std::int32_t y = centre.y - rows; y <= centre.y + rows; ++y) {
            // Who arrives needs a free tile; others are hit wherever they stand.
            const bool isHit = columns > 0 || Tile{x, y} == centre;
            const bool isFree = positions_->isAppearsValidIgnoringStealth(x, y, player_->id());
            tiles.setIfValid(isHit || isFree, x, y);
        }
    }
    return tiles;
}

}  // namespace quill

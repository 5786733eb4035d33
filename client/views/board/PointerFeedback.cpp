#include "client/views/board/PointerFeedback.h"

#include <utility>

#include "client/core/board/EngineMouseEvent.h"
#include "client/core/board/GameWorldLayers.h"
#include "client/core/board/ObjectView.h"
#include "client/core/board/WorldDisplay.h"
#include "client/core/controls/GameClickInterpreter.h"
#include "client/core/controls/PlayerSpellInterface.h"
#include "client/core/controls/PointedTiles.h"
#include "client/core/controls/SpellDropStrategy.h"
#include "client/core/controls/SpellInterfaceModel.h"
#include "client/core/controls/TargetReticuleStrategy.h"
#include "client/framework/config/PlatformConstants.h"
#include "client/views/board/CombatObjectContainer.h"
#include "client/views/board/CombatObjectDisplay.h"
#include "client/views/board/LandingFigure.h"
#include "rules/play/movement/PathingEvent.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/TurnEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(MouseoverTilesFeedback)
INJECTABLE(StandAside)

MouseoverTilesFeedback::MouseoverTilesFeedback()
    : BaseTileFeedback({"mouseoverTile", 0xFFC93C, GameWorldLayers::TILES_OVER}) {}

void MouseoverTilesFeedback::postConstruct() {
    listen(EngineMouseEvent::MOUSE_MOVE, &MouseoverTilesFeedback::onMove);
    listen(CARD_SELECTION_UPDATE, &MouseoverTilesFeedback::hideUnneeded);
    listen(ActionEvent::QUEUE, &MouseoverTilesFeedback::hideUnneeded);
    listen(PathingEvent::HIDE_MOVE_PATHS, &MouseoverTilesFeedback::hideUnneeded);
    listen(TurnEvent::NEW_TURN, &MouseoverTilesFeedback::hideUnneeded);
    listen(PathingEvent::SHOW_MOVE_PATHS, &MouseoverTilesFeedback::hideUnneeded);
}

bool MouseoverTilesFeedback::isNeeded() const {
    return cards_->playingSpell() || moveTiles_->isShowing() || attackTiles_->isShowing();
}

void MouseoverTilesFeedback::hideUnneeded() {
    if (isNeeded()) return;
    hideAll();
    landing_->hide();
}

void MouseoverTilesFeedback::onMove(const BoardPointer& pointer) {
    const TileList pointed = isNeeded() ? pointed_->get(pointer) : TileList();
    if (pointed == last_) return;
    last_ = pointed;
    if (pointed.empty()) {
        hideUnneeded();
    } else if (const HandCard& card = cards_->playingSpell()) {
        aim(card, play_->tileFor(card, pointed));
    } else {
        aim(clicks_->meantBy(pointer));
    }
}

/// Where the chosen piece can go, or whom it can reach.
void MouseoverTilesFeedback::aim(Tile tile) {
    BooleanMap2D goals = moveTiles_->tiles();
    for (const Piece& target : targets_->getDisplayTargets()) {
        goals.setIfValid(true, target->x(), target->y());
    }
    const bool isGoal = BooleanMap2D::isValid(tile.x, tile.y) && goals.getFast(tile.x, tile.y);
    BooleanMap2D tiles;
    tiles.setIfValid(isGoal, tile.x, tile.y);
    show(tiles);
}

void MouseoverTilesFeedback::aim(const HandCard& card, Tile tile) {
    const auto aim = drops_->getAim(card, tile);
    if (!aim) {
        hideAll();
        return landing_->hide();
    }
    show(aim->tiles);
    landing_->show(card, aim->centre);
}

void StandAside::postConstruct() { listen(EngineMouseEvent::MOUSE_MOVE, &StandAside::onMove); }

void StandAside::onMove(const BoardPointer& pointer) {
    if (!platform_->isPC() || !match_->current()) return;
    const Piece piece = pointed_->getPiece(pointer);
    if (std::exchange(piece_, piece) != piece) lookAt(piece);
}

void StandAside::lookAt(const Piece& piece) {
    // The middle of the tile is where bodies are.
    const platform::Point body = piece ? world_->middleOf(piece->tile()) : platform::Point();
    for (const auto& container : display_->getContainers()) {
        const Piece& other = container->piece();
        const auto figure = objects_->find(other->id());
        // Whose arms reach over from beside it may stay.
        const bool isBefore = piece && other->x() == piece->x() && other->y() > piece->y();
        container->setAside(isBefore && figure && figure->isSeenAt(body));
    }
}

}  // namespace quill

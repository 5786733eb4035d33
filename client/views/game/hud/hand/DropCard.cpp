/*
 * Plays a card on the tile where the pointer was last seen. Moves during a match keep tile_ up to
 * date, and drop() relies on it instead of working out a tile from the sprite. The result comes
 * back through the callback, and a refusal is also sent out with its tile.
 */
#include "views/game/hud/hand/DropCard.h"

#include "controller/state/StateController.h"
#include "core/game/gameplay/actions/PlayerGameControlsEvent.h"
#include "core/game/gameplay/map/assets/GetTileDisplayPoint.h"
#include "core/game/gameplay/spells/CardScreenPosition.h"
#include "core/game/gameplay/spells/play/PlayerSpellInterface.h"
#include "views/cards/CardSprite.h"
#include "worldDisplay/EngineMouseEvent.h"

namespace client {

INJECTABLE(DropCard)

void DropCard::postConstruct() { listen(EngineMouseEvent::MOUSE_MOVE, &DropCard::onMove); }

void DropCard::onMove(const BoardPointer& pointer) {
    // The tile is flipped from the board as drawn to the one the rules use.
    if (states_->inGame()) tile_ = tiles_->flipTile(pointer.tile);
}

void DropCard::drop(const CardSprite& card, std::function<void(bool isPlayed)> dropped) {
    // No tile has been pointed at, so the caller hears of the refusal at once.
    if (!tile_) return dropped(false);
    const HandCard played = card.playerSpell;  // the sprite may be taken back meanwhile
    // Should it come back to the hand, it comes from here.
    const auto area = card.boundsIn(nullptr);
    played->screenSource = std::make_shared<CardScreenPosition>(
        CardScreenPosition{.type = CardScreenPosition::BOARD,
                           .screenPt = {area.x + area.width / 2, area.y + area.height / 2},
                           .height = area.height});
    // The tile is copied for the answer, because tile_ may have moved on by then.
    play_->playFromDrop(played, *tile_, [this, tile = *tile_, dropped](bool isPlayed) {
        if (!isPlayed) send(PlayerGameControlsEvent::DROP_REFUSED, tile);
        dropped(isPlayed);
    });
}

}  // namespace client

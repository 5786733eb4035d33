/*
 * Turns the release of a carried card into a play on a tile. Moves of the mouse keep the last
 * pointer seen in the game; drop() resolves it to a tile, starts the play and passes the result on
 * to the caller.
 */
#include "client/views/hand/DropCard.h"

#include "client/controller/StateController.h"
#include "client/core/controls/PlayerSpellInterface.h"
#include "client/core/controls/PointedTiles.h"
#include "client/views/cards/CardSprite.h"
#include "client/views/hand/CardOrigins.h"
#include "rules/play/show/PlayerGameControlsEvent.h"

namespace quill {

INJECTABLE(DropCard)

void DropCard::postConstruct() { listen(EngineMouseEvent::MOUSE_MOVE, &DropCard::onMove); }

void DropCard::onMove(const BoardPointer& pointer) {
    if (states_->inGame()) pointer_ = pointer;
}

void DropCard::drop(const CardSprite& card, std::function<void(bool isPlayed)> dropped) {
    // Without a pointer there is no tile to play on, so the card is refused at once and no
    // DROP_REFUSED is sent.
    if (!pointer_) return dropped(false);
    const HandCard played = card.playerSpell;  // the sprite may be taken back meanwhile
    // Should it come back to the hand, it comes from here.
    const auto area = card.boundsIn(nullptr);
    origins_->set(played, {.type = CardScreenPosition::BOARD,
                           .screenPt = {area.x + area.width / 2, area.y + area.height / 2},
                           .height = area.height});
    const Tile tile = play_->tileFor(played, pointed_->get(*pointer_));
    // The tile is captured by value, so a refusal names the one dropped on even if the pointer has
    // moved since.
    play_->playFromDrop(played, tile, [this, tile, dropped](bool isPlayed) {
        if (!isPlayed) send(PlayerGameControlsEvent::DROP_REFUSED, tile);
        dropped(isPlayed);
    });
}

}  // namespace quill

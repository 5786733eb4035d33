/*
 * Answers a refused drop of a card with a sound and a red tile that fades away.
 */
#include "client/views/board/HudDragCardTileFeedback.h"

#include "client/core/board/GameWorldLayers.h"
#include "client/core/board/GetTileDisplayPoint.h"
#include "client/core/board/ObjectView.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/state/map/BooleanMap2D.h"

namespace quill {

INJECTABLE(HudDragCardTileFeedback)

namespace {

// One fixed name for all refusals, so fadeAway() finds the tile just drawn.
constexpr const char* NAME = "dragCardFeedbackTile";
constexpr double FADE = 0.7;  // seconds

}  // namespace

void HudDragCardTileFeedback::postConstruct() {
    listen(PlayerGameControlsEvent::DROP_REFUSED, &HudDragCardTileFeedback::showInvalid);
}

void HudDragCardTileFeedback::showInvalid(const Tile& tile) {
    // The reason may be told in the same moment, with the same sound: it is heard once.
    sound_->playSound(SoundKey::DEAD_BUTTON, {.refId = "refusal"});
    // Checked only after the sound: a drop outside the map is still heard, but there is no tile to
    // colour.
    if (!BooleanMap2D::isValid(tile.x, tile.y)) return;
    objects_->fromSpritesheet("ui-ingame-packed", "Tile-RedFlat", GameWorldLayers::TILES, NAME,
                              points_->getTileRealPoint(tile));
    // Nothing else here removes the tile, so the fade must follow each drawing.
    objects_->fadeAway(NAME, FADE);
}

}  // namespace quill

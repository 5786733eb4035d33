#include "views/game/tiles/HudDragCardTileFeedback.h"

#include "core/game/gameplay/actions/PlayerGameControlsEvent.h"
#include "core/game/gameplay/map/assets/GetTileDisplayPoint.h"
#include "core/game/gameplay/map_objects/assets/GameWorldLayers.h"
#include "framework/sound/SoundSystem.h"
#include "framework/util/BooleanMap2D.h"
#include "worldDisplay/ObjectView.h"

namespace client {

INJECTABLE(HudDragCardTileFeedback)

namespace {

constexpr const char* NAME = "dragCardFeedbackTile";
constexpr double FADE = 0.7;  // seconds

}  // namespace

void HudDragCardTileFeedback::postConstruct() {
    listen(PlayerGameControlsEvent::DROP_REFUSED, &HudDragCardTileFeedback::showInvalid);
}

void HudDragCardTileFeedback::showInvalid(const Tile& tile) {
    // The reason may be told in the same moment, with the same sound: it is heard once.
    sound_->playSound("click_dead", {.refId = "refusal"});
    if (!BooleanMap2D::isValid(tile.x, tile.y)) return;
    objects_->fromSpritesheet("ui-ingame-packed", "Tile-RedFlat", GameWorldLayers::TILES, NAME,
                              points_->getTileRealPoint(tile));
    objects_->fadeAway(NAME, FADE);
}

}  // namespace client

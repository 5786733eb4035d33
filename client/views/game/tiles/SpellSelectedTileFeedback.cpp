/*
 * Marks the tiles of an area spell while its targets are shown. The event only gives the signal:
 * update() reads the card from the spell interface model, so that must be set before SHOW_TARGETS
 * is sent.
 */
#include "views/game/tiles/SpellSelectedTileFeedback.h"

#include "core/game/gameplay/actions/PlayerGameControlsEvent.h"
#include "core/game/gameplay/map_objects/assets/GameWorldLayers.h"
#include "core/game/gameplay/spells/play/SpellFeedbackTilesStrategy.h"
#include "core/game/gameplay/spells/play/SpellInterfaceModel.h"
#include "core/game/gameplay/spells/targetting/SpellTargetStrategy.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(SpellSelectedTileFeedback)

SpellSelectedTileFeedback::SpellSelectedTileFeedback()
    : BaseTileFeedback({"feedbackTilespellCast", 0xFFFFFF, 0.7, GameWorldLayers::TILES}) {}

void SpellSelectedTileFeedback::postConstruct() {
    listen(PlayerGameControlsEvent::SHOW_TARGETS, &SpellSelectedTileFeedback::update);
}

void SpellSelectedTileFeedback::update() {
    const HandCard& card = cards_->showTargetsForSpell;
    const bool isArea = match_->current() && card &&
                        targets_->getTargetInfo(card->name).type == SpellTargetInfo::TYPE_AREA;
    // No match, no card or another kind of target gives an empty map, so that no tiles of an
    // earlier card remain.
    show(isArea ? tilesOf_->get(card->name) : BooleanMap2D());
}

}  // namespace client

#include "client/views/board/SpellSelectedTileFeedback.h"

#include "client/core/board/GameWorldLayers.h"
#include "client/core/controls/SpellInterfaceModel.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/play/targets/SpellTargetStrategy.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(SpellSelectedTileFeedback)

SpellSelectedTileFeedback::SpellSelectedTileFeedback()
    : BaseTileFeedback({"feedbackTilespellCast", TileColours::PLACE, 0.7, GameWorldLayers::TILES}) {
}

void SpellSelectedTileFeedback::postConstruct() {
    listen(PlayerGameControlsEvent::SHOW_TARGETS, &SpellSelectedTileFeedback::update);
}

void SpellSelectedTileFeedback::update() {
    const HandCard& card = cards_->showTargetsForSpell;
    const bool isArea = match_->current() && card &&
                        targets_->getTargetInfo(card->name).type == SpellTargetInfo::TYPE_AREA;
    show(isArea ? tilesFor(card->name) : BooleanMap2D());
}

BooleanMap2D SpellSelectedTileFeedback::tilesFor(std::string_view card) const {
    const BooleanMap2D tiles = targets_->getAreaTargets(card, player_->id());
    return tiles.count() == tiles.width * tiles.height ? BooleanMap2D() : tiles;
}

}  // namespace quill

/*
 * Chooses the positioning row of a piece: castles try the row of their skin first, and everything
 * else goes by its graphic name.
 */
#include "core/game/gameplay/map_objects/assets/PiecePositioning.h"

#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"
#include "core/game/gameplay/map_objects/assets/GraphicSourceStrategy.h"
#include "core/game/gameplay/map_objects/assets/ObjectPositioningRepository.h"
#include "core/game/gameplay/map_objects/assets/SpriteAssetStrategy.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(PiecePositioning)

const ObjectPositioningData& PiecePositioning::get(const Piece& piece) const {
    const std::string& version = match_->currentVersion();
    if (piece->name() == "castle") {
        const std::string skin = "castle_" + assets_->getCastleSuffix(piece->owner(), piece);
        // Asked before reading, so that a castle whose skin has no row falls through to the
        // ordinary lookup below.
        if (rows_->exists(skin)) return rows_->getData(skin, version);
    }
    return rows_->getData(graphics_->getForInstance(piece), version);
}

}  // namespace client

#include "client/core/looks/PiecePositioning.h"

#include "client/core/looks/GraphicSourceStrategy.h"
#include "client/core/looks/ObjectPositioningRepository.h"
#include "client/core/looks/SpriteAssetStrategy.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(PiecePositioning)

const ObjectPositioningData& PiecePositioning::get(const Piece& piece) const {
    const std::string& version = match_->currentVersion();
    if (piece->name() == "castle") {
        const std::string skin = "castle_" + assets_->getCastleSuffix(piece->owner(), piece);
        if (rows_->exists(skin)) return rows_->getData(skin, version);
    }
    return rows_->getData(graphics_->getForInstance(piece), version);
}

}  // namespace quill

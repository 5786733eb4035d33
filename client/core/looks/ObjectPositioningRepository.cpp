#include "client/core/looks/ObjectPositioningRepository.h"

#include "client/core/looks/GraphicSourceStrategy.h"
#include "client/core/looks/SpriteAssetStrategy.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(ObjectPositioningRepository)

const ObjectPositioningData& ObjectPositioningRepository::getData(std::string_view name) const {
    static const ObjectPositioningData BLANK;
    const ObjectPositioningData* found = PackagedTable::getData(name);
    if (!found) {
        const Spell* card = content_->card(name);
        if (card) found = PackagedTable::getData(GetCardInfo::getSourceNameFromSpell(*card));
    }
    return found ? *found : BLANK;
}

const ObjectPositioningData& ObjectPositioningRepository::get(const Piece& piece) const {
    if (piece->name() == "castle") {
        const std::string skin = "castle_" + pictures_->getCastleSuffix(piece->owner(), piece);
        if (const ObjectPositioningData* found = PackagedTable::getData(skin)) return *found;
    }
    return getData(graphics_->getForInstance(piece));
}

}  // namespace quill

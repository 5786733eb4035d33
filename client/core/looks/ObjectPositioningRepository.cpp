#include "client/core/looks/ObjectPositioningRepository.h"

#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"

namespace quill {

INJECTABLE(ObjectPositioningRepository)

ObjectPositioningData ObjectPositioningData::read(const PackagedRow& row) {
    return {
        .name = row.text("name"),
        .offsetX = row.real("offsetX"),
        .offsetY = row.real("offsetY"),
        .offsetZ = row.real("offsetZ"),
        .retOffsetX = row.real("retOffsetX"),
        .retOffsetY = row.real("retOffsetY"),
        .retScale = row.real("retScale", 1),
        .effectIconsX = row.real("effectIconsX"),
        .shadowScale = row.real("shadowScale"),
        .shadowX = row.real("shadowX", NO_SHADOW_X),
    };
}

const ObjectPositioningData& ObjectPositioningRepository::getData(std::string_view name,
                                                                  std::string_view version) const {
    static const ObjectPositioningData BLANK;
    const ObjectPositioningData* found = PackagedTable::getData(name);
    if (!found) {
        const Spell* card = spells_->getSpell(name, version);
        if (card) found = PackagedTable::getData(GetCardInfo::getSourceNameFromSpell(*card));
    }
    return found ? *found : BLANK;
}

}  // namespace quill

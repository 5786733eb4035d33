/*
 * Keeps the drawing offsets, scales and shadow values of pieces by name, filled by load. A lookup
 * tries the name itself, then the source name of the card so called, and at last answers with a
 * blank record.
 */
#include "core/game/gameplay/map_objects/ObjectPositioningRepository.h"

#include "core/game/cards/GetCardInfo.h"
#include "core/game/cards/Spell.h"
#include "core/game/cards/SpellModel.h"
#include "framework/util/PackagedTable.h"

namespace client {

INJECTABLE(ObjectPositioningRepository)

void ObjectPositioningRepository::load(const platform::XmlElement& table) {
    forEachRow(table, "Object", [this](const PackagedRow& row) {
        // retScale and shadowX hand over defaults of their own, since 0 would be a real value
        // there: a scale of nothing, or a shadow in the middle.
        pieces_[row.text("name")] = {
            .name = row.text("name"),
            .offsetX = row.real("offsetX"),
            .offsetY = row.real("offsetY"),
            .offsetZ = row.real("offsetZ"),
            .retOffsetX = row.real("retOffsetX"),
            .retOffsetY = row.real("retOffsetY"),
            .retScale = row.real("retScale", 1),
            .effectIconsX = row.real("effectIconsX"),
            .shadowScale = row.real("shadowScale"),
            .shadowX = row.real("shadowX", ObjectPositioningData::NO_SHADOW_X),
        };
    });
}

const ObjectPositioningData& ObjectPositioningRepository::getData(std::string_view name,
                                                                  std::string_view version) const {
    static const ObjectPositioningData BLANK;
    auto found = pieces_.find(name);
    if (found == pieces_.end()) {
        // The version matters only on this second try. Without such a card, found stays at the end
        // and the blank is returned.
        const Spell* card = spells_->getSpell(name, version);
        if (card) found = pieces_.find(GetCardInfo::getSourceNameFromSpell(*card));
    }
    return found == pieces_.end() ? BLANK : found->second;
}

}  // namespace client

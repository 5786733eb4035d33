/*
 * Keeps the sound names and delays of pieces by name, filled by load. A lookup tries the full name
 * before the base name of the spell, so a row for a variant wins over the one it shares with
 * others.
 */
#include "core/game/gameplay/map_objects/ObjectSoundRepository.h"

#include "core/game/cards/GetCardInfo.h"
#include "framework/injector/ClassInfo.h"
#include "framework/util/PackagedTable.h"

namespace client {

INJECTABLE(ObjectSoundRepository)

void ObjectSoundRepository::load(const platform::XmlElement& table) {
    forEachRow(table, "Object", [this](const PackagedRow& row) {
        pieces_[row.text("name")] = {
            .name = row.text("name"),
            .move = row.text("move"),
            .attackStart = row.text("attackStart"),
            .attackStartDelay = row.whole("attackStartDelay"),
            .meleeImpact = row.text("meleeImpact"),
            .meleeImpactDelay = row.whole("meleeImpactDelay"),
            .meleeImpactArmor = row.text("meleeImpactArmor"),
            .meleeImpactCounter = row.text("meleeImpactCounter"),
            .meleeImpactCounterArmor = row.text("meleeImpactCounterArmor"),
            .heal = row.text("heal"),
            .healImpact = row.text("healImpact"),
            .summon = row.text("summon"),
        };
    });
}

const ObjectSoundData& ObjectSoundRepository::getSoundData(std::string_view name) const {
    // Not all zero: a piece without a row has no sound names but still an attackStartDelay of 200,
    // whereas a piece with a row gets the delay read from it.
    static const ObjectSoundData BLANK{.attackStartDelay = 200};
    auto found = pieces_.find(name);
    if (found == pieces_.end()) found = pieces_.find(GetCardInfo::getBaseSpellName(name));
    // If the base name has no row either, the reference is to the static blank, which outlives the
    // call.
    return found == pieces_.end() ? BLANK : found->second;
}

}  // namespace client

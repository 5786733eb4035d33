#include "client/core/looks/ObjectSoundRepository.h"

#include "base/ClassInfo.h"
#include "rules/state/cards/GetCardInfo.h"

namespace quill {

INJECTABLE(ObjectSoundRepository)

ObjectSoundData ObjectSoundData::read(const PackagedRow& row) {
    return {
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
}

const ObjectSoundData& ObjectSoundRepository::getSoundData(std::string_view name) const {
    static const ObjectSoundData BLANK{.attackStartDelay = 200};
    const ObjectSoundData* found = getData(name);
    if (!found) found = getData(GetCardInfo::getBaseSpellName(name));
    return found ? *found : BLANK;
}

}  // namespace quill

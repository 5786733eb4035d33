/*
 * Maps one packaged row to an animation record, and wraps the nullable lookup of getData so that
 * callers get a reference in either case.
 */
#include "core/game/gameplay/map_objects/assets/ObjectAnimationRepository.h"

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(ObjectAnimationRepository)

ObjectAnimationData ObjectAnimationData::read(const PackagedRow& row) {
    // Builds the record without storing it; read touches no state of the repository.
    return {
        .name = row.text("name"),
        .damageFlyupTime = row.whole("damageFlyupTime"),
        .attackImpactTime = row.whole("attackImpactTime"),
        .healImpactTime = row.whole("healImpactTime"),
        .attackAnimationKey = row.text("attackAnimationKey"),
        .attackImpactAnimation = row.text("attackImpactAnimation"),
        .healImpactAnimation = row.text("healImpactAnimation"),
        .foil = row.text("foil"),
        .impactShake = row.whole("impactShake"),
    };
}

const ObjectAnimationData& ObjectAnimationRepository::getAnimData(std::string_view name) const {
    // One blank serves every miss. It is static since a reference to it is returned, and const so
    // that no caller can alter it for the others.
    static const ObjectAnimationData BLANK;
    const ObjectAnimationData* found = getData(name);
    return found ? *found : BLANK;
}

}  // namespace client

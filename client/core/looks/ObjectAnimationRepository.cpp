#include "client/core/looks/ObjectAnimationRepository.h"

#include "base/ClassInfo.h"

namespace quill {

INJECTABLE(ObjectAnimationRepository)

ObjectAnimationData ObjectAnimationData::read(const PackagedRow& row) {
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
    static const ObjectAnimationData BLANK;
    const ObjectAnimationData* found = getData(name);
    return found ? *found : BLANK;
}

}  // namespace quill

#include "client/core/looks/ObjectSoundRepository.h"

#include "base/ClassInfo.h"
#include "rules/state/cards/GetCardInfo.h"

namespace quill {

INJECTABLE(ObjectSoundRepository)

const ObjectSoundData& ObjectSoundRepository::getSoundData(std::string_view name) const {
    static const ObjectSoundData BLANK{.attackStartDelay = 200};
    const ObjectSoundData* found = getData(name);
    if (!found) found = getData(GetCardInfo::getBaseSpellName(name));
    return found ? *found : BLANK;
}

}  // namespace quill

#include "client/core/looks/ObjectAnimationRepository.h"

#include "base/ClassInfo.h"

namespace quill {

INJECTABLE(ObjectAnimationRepository)

const ObjectAnimationData& ObjectAnimationRepository::getAnimData(std::string_view name) const {
    static const ObjectAnimationData BLANK;
    const ObjectAnimationData* found = getData(name);
    return found ? *found : BLANK;
}

}  // namespace quill

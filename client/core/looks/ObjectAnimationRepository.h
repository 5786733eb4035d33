#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/PackagedTable.h"

namespace quill {

/// When the blows of a piece land and what they look like. Times are milliseconds after the start
/// of the attack or of the healing.
struct ObjectAnimationData {
    static constexpr const char* ELEMENT = "Object";
    static constexpr const char* DEFAULT_FOIL = "__foil_power_green";

    std::string name;
    std::int32_t damageFlyupTime = 0;   // 0: when the whole animation is over
    std::int32_t attackImpactTime = 0;  // 0: when the attacker's animation ends
    std::int32_t healImpactTime = 0;    // 0: when the animation ends
    std::string attackAnimationKey;     // empty: "attack"
    std::string attackImpactAnimation;
    std::string healImpactAnimation;
    std::string foil;  // drawn over the foil copy of the piece
    std::int32_t impactShake = 0;
};
BOOST_DESCRIBE_STRUCT(ObjectAnimationData, (),
                      (name, damageFlyupTime, attackImpactTime, healImpactTime, attackAnimationKey,
                       attackImpactAnimation, healImpactAnimation, foil, impactShake))

/// The packaged table of attacks and healings.
class ObjectAnimationRepository : public PackagedTable<ObjectAnimationData> {
public:
    /// A blank entry for a piece that the table doesn't name.
    const ObjectAnimationData& getAnimData(std::string_view name) const;
};

}  // namespace quill

#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/PackagedTable.h"

namespace quill {

/// What a piece sounds like. Delays are milliseconds after the start of the attack.
struct ObjectSoundData {
    static constexpr const char* ELEMENT = "Object";

    std::string name;
    std::string move;
    std::string attackStart;
    std::int32_t attackStartDelay = 0;
    std::string meleeImpact;
    std::int32_t meleeImpactDelay = 0;
    std::string meleeImpactArmor;  // against a piece that began with 8 or more health
    std::string meleeImpactCounter;
    std::string meleeImpactCounterArmor;
    std::string heal;
    std::string healImpact;
    std::string summon;
};
BOOST_DESCRIBE_STRUCT(ObjectSoundData, (),
                      (name, move, attackStart, attackStartDelay, meleeImpact, meleeImpactDelay,
                       meleeImpactArmor, meleeImpactCounter, meleeImpactCounterArmor, heal,
                       healImpact, summon))

/// The packaged table of the sounds of pieces.
class ObjectSoundRepository : public PackagedTable<ObjectSoundData> {
public:
    /// The entry of the name, else of the card that it is the foil of, else a blank one.
    const ObjectSoundData& getSoundData(std::string_view name) const;
};

}  // namespace quill

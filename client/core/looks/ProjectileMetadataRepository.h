#pragma once

#include <cstdint>
#include <string>

#include "base/PackagedTable.h"
#include "platform/data/Geometry.h"

namespace quill {

/// A flag that only the word "true" sets.
struct SetByWord {
    bool isSet = false;
    operator bool() const { return isSet; }
};
inline void readAttribute(std::string_view text, SetByWord& field) { field.isSet = text == "true"; }

/// What a piece shoots, and how it flies.
struct ProjectileMetadata {
    static constexpr const char* ELEMENT = "Unit";

    std::string name;
    std::int32_t delay = 0;  // milliseconds from the attack's start
    platform::Point offset;  // of its start, in design points from a shooter that looks right
    std::string boltSheet;
    std::string boltKey;
    std::string boltBone;  // a skeleton instead of the sheet
    double boltScale = 0;  // 0: as it is
    double boltSpeed = 0;
    std::string attackImpactAnimation;
    std::string counterImpactAnimation;
    SetByWord rotateImpact;
    std::string handler = "StandardProjectile";
};
BOOST_DESCRIBE_STRUCT(ProjectileMetadata, (),
                      (name, delay, offset, boltSheet, boltKey, boltBone, boltScale, boltSpeed,
                       attackImpactAnimation, counterImpactAnimation, rotateImpact, handler))

/// The packaged table of projectiles; only pieces with a row shoot.
class ProjectileMetadataRepository : public PackagedTable<ProjectileMetadata> {};

}  // namespace quill

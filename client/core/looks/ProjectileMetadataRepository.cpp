#include "client/core/looks/ProjectileMetadataRepository.h"

#include "base/ClassInfo.h"
#include "base/Split.h"

namespace quill {

INJECTABLE(ProjectileMetadataRepository)

ProjectileMetadata ProjectileMetadata::read(const PackagedRow& row) {
    auto offset = split(row.text("offset"), ',');
    offset.resize(2);
    ProjectileMetadata data = {
        .name = row.text("name"),
        .delay = row.whole("delay"),
        .offset = {platform::toNumber(offset[0]), platform::toNumber(offset[1])},
        .boltSheet = row.text("boltSheet"),
        .boltKey = row.text("boltKey"),
        .boltBone = row.text("boltBone"),
        .boltScale = row.real("boltScale"),
        .boltSpeed = row.real("boltSpeed"),
        .attackImpactAnimation = row.text("attackImpactAnimation"),
        .counterImpactAnimation = row.text("counterImpactAnimation"),
        .rotateImpact = row.text("rotateImpact") == "true",
    };
    if (const std::string handler = row.text("handler"); !handler.empty()) data.handler = handler;
    return data;
}

}  // namespace quill

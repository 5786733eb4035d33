/*
 * Fills a map from the rows of a packaged table and answers lookups by name. Until load has run,
 * every lookup misses. A miss yields a shared blank record, so callers need no null check.
 */
#include "core/game/gameplay/map_objects/ObjectAnimationRepository.h"

#include "framework/injector/ClassInfo.h"
#include "framework/util/PackagedTable.h"

namespace client {

INJECTABLE(ObjectAnimationRepository)

void ObjectAnimationRepository::load(const platform::XmlElement& table) {
    forEachRow(table, "Object", [this](const PackagedRow& row) {
        // Assigned by name: a later row of the same name replaces the earlier one whole, and a
        // second load keeps the names it does not mention.
        pieces_[row.text("name")] = {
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
    });
}

const ObjectAnimationData& ObjectAnimationRepository::getAnimData(std::string_view name) const {
    // Static, because a reference to it leaves the function.
    static const ObjectAnimationData BLANK;
    const auto found = pieces_.find(name);
    return found == pieces_.end() ? BLANK : found->second;
}

}  // namespace client

/*
 * Reads the rows of two packaged tables, the icons of effects and the sprites that effects show on
 * a piece, into plain structs.
 */
#include "base/ClassInfo.h"
#include "client/core/looks/EffectIconRepository.h"
#include "client/core/looks/EffectSpriteRepository.h"

namespace quill {

INJECTABLE(EffectIconRepository)
INJECTABLE(EffectSpriteRepository)

EffectIconData EffectIconData::read(const PackagedRow& row) {
    // Designated initializers must keep the order in which the struct declares its fields, so a
    // new field goes in the same place in both.
    return {
        .name = row.text("name"),
        .sheet = row.text("sheet"),
        .asset = row.text("asset"),
        .offsetX = row.real("offsetX"),
        .tooltipOnly = row.flag("tooltipOnly"),
        .noTooltip = row.flag("noTooltip"),
        .isSecret = row.flag("isSecret"),
    };
}

EffectSpriteData EffectSpriteData::read(const PackagedRow& row) {
    return {
        .name = row.text("name"),
        .sheet = row.text("sheet"),
        .asset = row.text("asset"),
        .boneAnimation = row.text("boneAnimation"),
        .behind = row.flag("behind"),
        .scale = row.scale(),
    };
}

}  // namespace quill

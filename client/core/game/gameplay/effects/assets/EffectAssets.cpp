/*
 * Turns rows of the packaged tables into icon and sprite records, one column per field, and
 * registers both repositories with the injector. The initializers name their fields, and C++ wants
 * them in the order in which the struct declares them, so a field moved there has to move here
 * too.
 */
#include "core/game/gameplay/effects/assets/EffectIconRepository.h"
#include "core/game/gameplay/effects/assets/EffectSpriteRepository.h"
#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(EffectIconRepository)
INJECTABLE(EffectSpriteRepository)

EffectIconData EffectIconData::read(const PackagedRow& row) {
    return {
        .name = row.text("name"),
        .sheet = row.text("sheet"),
        .asset = row.text("asset"),
        .offsetX = row.real("offsetX"),
        .tooltipOnly = row.flag("tooltipOnly"),
        .noTooltip = row.flag("noTooltip"),
    };
}

// The scale is read by the row's own scale(), so no column name is given for it here.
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

}  // namespace client

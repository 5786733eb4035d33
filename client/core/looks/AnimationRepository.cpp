/*
 * Turns a row of the packaged table into an AnimationData, field by field. Foil fields are taken
 * as they stand: an empty one is not filled from its usual counterpart here, so whoever picks the
 * picture has to.
 */
#include "client/core/looks/AnimationRepository.h"

#include "base/ClassInfo.h"

namespace quill {

INJECTABLE(AnimationRepository)

AnimationData AnimationData::read(const PackagedRow& row) {
    return {
        .name = row.text("name"),
        .sheet = row.text("sheet"),
        .asset = row.text("asset"),
        .boneAnimation = row.text("boneAnimation"),
        .boneAnimationKey = row.text("boneAnimationKey"),
        .foilSheet = row.text("foilSheet"),
        .foilAsset = row.text("foilAsset"),
        .foilBoneAnimation = row.text("foilBoneAnimation"),
        .foilBoneAnimationKey = row.text("foilBoneAnimationKey"),
        .sound = row.text("sound"),
        .continueTime = row.whole("continueTime"),
        .scale = row.scale(),
    };
}

}  // namespace quill

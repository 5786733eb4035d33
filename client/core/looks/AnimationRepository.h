#pragma once

#include <cstdint>
#include <string>

#include "base/PackagedTable.h"

namespace quill {

/// An animation that plays once: frames of a sheet, or a skeleton's clip.
struct AnimationData {
    static constexpr const char* ELEMENT = "Animation";

    std::string name;
    std::string sheet;
    std::string asset;
    std::string boneAnimation;
    std::string boneAnimationKey;
    // Instead of those above for foil cards; what is empty stays as it is.
    std::string foilSheet;
    std::string foilAsset;
    std::string foilBoneAnimation;
    std::string foilBoneAnimationKey;
    std::string sound;
    std::int32_t continueTime = 0;  // milliseconds until others may go on; 0: at the end
    double scale = 1;
};
BOOST_DESCRIBE_STRUCT(AnimationData, (),
                      (name, sheet, asset, boneAnimation, boneAnimationKey, foilSheet, foilAsset,
                       foilBoneAnimation, foilBoneAnimationKey, sound, continueTime, scale))

/// The packaged table of animations, named by other tables and by the rules.
class AnimationRepository : public PackagedTable<AnimationData> {};

}  // namespace quill

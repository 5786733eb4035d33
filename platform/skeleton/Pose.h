#pragma once

#include <vector>

#include "platform/skeleton/SkeletonData.h"

namespace platform {

/// Where the bones of one armature are, seen from the figure's origin.
class Pose {
public:
    /// At first the bones are where the skeleton has them.
    explicit Pose(const SkeletonData& data);

    /// Bones that the clip doesn't move go back to where the skeleton has them.
    void begin();
    void moveTo(const SkeletonClip& clip, double time);

    const Matrix& matrix(int bone) const { return places_[bone].matrix; }
    double alpha(int bone) const { return places_[bone].alpha; }

private:
    struct Place {
        Matrix matrix;
        double alpha = 1;
    };

    void place(int bone);

    const SkeletonData& data_;
    std::vector<BoneValues> values_;
    std::vector<Place> places_;
};

}  // namespace platform

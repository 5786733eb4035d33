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
    /// `old` is how much of the pose is still that from before begin().
    void moveTo(const SkeletonClip& clip, double time, double old = 0);

    const Matrix& matrix(int bone) const { return places_[bone].matrix; }
    double alpha(int bone) const { return places_[bone].alpha; }

private:
    struct Place {
        Matrix matrix;
        double alpha = 1;
    };

    BoneValues shown(int bone) const;
    void place(int bone);

    const SkeletonData& data_;
    std::vector<BoneValues> values_;
    std::vector<BoneValues> before_;
    double old_ = 0;
    std::vector<Place> places_;
};

}  // namespace platform

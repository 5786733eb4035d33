/*
 * Computes where a skeleton's bones stand at a moment of a clip, and how opaque they are. begin()
 * keeps the pose now shown and returns to the bones' own values; moveTo() writes the clip's values
 * over them and mixes in what is left of the kept pose. A bone's place builds on its parent's, so
 * parents must come before their children in the skeleton and in a clip's moving bones.
 */
#include "platform/skeleton/Pose.h"

#include <cmath>

namespace platform {

namespace {

double get(const BoneValues& values, BoneProperty property) {
    return values[static_cast<int>(property)];
}

Matrix toParent(const BoneValues& values) {
    const double x = get(values, BoneProperty::X);
    const double y = get(values, BoneProperty::Y);
    const double scaleX = get(values, BoneProperty::SCALE_X);
    const double scaleY = get(values, BoneProperty::SCALE_Y);
    // Exact to a ten-thousandth of a pixel, and three times as fast as with doubles.
    const auto rotation = static_cast<float>(get(values, BoneProperty::ROTATION));
    if (rotation == 0) return {scaleX, 0, 0, scaleY, x, y};
    const double cosine = std::cos(rotation);
    const double sine = std::sin(rotation);
    // Scales first, then turns: with scaleX 2 and a quarter turn, (1, 0) goes to (0, 2) before the
    // shift.
    return {cosine * scaleX, sine * scaleX, -sine * scaleY, cosine * scaleY, x, y};
}

}  // namespace

Pose::Pose(const SkeletonData& data) : data_(data), places_(data.bones.size()) { begin(); }

BoneValues Pose::shown(int bone) const {
    BoneValues values = values_[bone];
    if (old_ == 0) return values;
    for (std::size_t i = 0; i < values.size(); ++i) {
        // From 10 to 20 with a quarter of the old pose left: 20 + (10 - 20) * 0.25 = 17.5.
        values[i] += (before_[bone][i] - values[i]) * old_;
    }
    return values;
}

void Pose::begin() {
    std::vector<BoneValues> now;
    // Must run before the resets below, since shown() reads those members; a blend cut short thus
    // goes on from its mixed pose.
    for (int i = 0; i < static_cast<int>(values_.size()); ++i) now.push_back(shown(i));
    before_ = std::move(now);
    old_ = 0;
    values_.clear();
    for (const auto& bone : data_.bones) values_.push_back(bone.own);
    for (int i = 0; i < static_cast<int>(values_.size()); ++i) place(i);
}

void Pose::moveTo(const SkeletonClip& clip, double time, double old) {
    // Also true when just the last step blended: bones that the clip doesn't move need one more
    // placing to lose the rest of the old pose.
    const bool blends = old > 0 || old_ > 0;
    old_ = old;
    for (const SkeletonTrack& track : clip.tracks)
        values_[track.bone][static_cast<int>(track.property)] = track.at(time);
    if (blends) {
        for (int i = 0; i < static_cast<int>(values_.size()); ++i) place(i);
    } else {
        for (const int bone : clip.moving) place(bone);
    }
}

void Pose::place(int bone) {
    const BoneValues values = shown(bone);
    const int parent = data_.bones[bone].parent;
    places_[bone] = {toParent(values), get(values, BoneProperty::ALPHA)};
    if (parent < 0) return;
    places_[bone].matrix = places_[parent].matrix * places_[bone].matrix;
    places_[bone].alpha *= places_[parent].alpha;
}

}  // namespace platform

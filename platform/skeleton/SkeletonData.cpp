/*
 * Answers questions about a loaded skeleton: the value of a track at a moment, worked out from the
 * keys on both sides of it, and the clip or picture of a name, found by walking the list.
 */
#include "platform/skeleton/SkeletonData.h"

#include <algorithm>

#include "platform/display/Atlas.h"
#include "platform/display/Image.h"

namespace platform {

double SkeletonTrack::at(double time) const {
    const auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                       [](double t, const Key& key) { return t < key.time; });
    // Before the first key its value already holds, as the last one does after the end.
    if (next == keys.begin()) return next->value;
    const Key& last = *std::prev(next);
    if (next == keys.end() || !last.ease) return last.value;
    // The divisor can't be zero: upper_bound finds the first key later than the time, so
    // next->time > time >= last.time, even where two keys share a time.
    const double part = (time - last.time) / (next->time - last.time);
    return last.value + (next->value - last.value) * ease(*last.ease, part);
}

const SkeletonClip* SkeletonData::clip(std::string_view clipName) const {
    const auto found = std::ranges::find(clips, clipName, &SkeletonClip::name);
    return found == clips.end() ? nullptr : &*found;
}

std::shared_ptr<Image> SkeletonData::picture(std::string_view region) const {
    const auto found = std::ranges::find(regions, region, &Region::name);
    if (found == regions.end()) return nullptr;
    auto image = std::make_shared<Image>(atlas->find(region));
    image->setPivot(found->pivot.x, found->pivot.y);
    return image;
}

}  // namespace platform

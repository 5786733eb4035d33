#pragma once

#include <array>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/data/Geometry.h"
#include "platform/tween/Ease.h"

namespace platform {

class Atlas;
class Image;

/// What clips can move.
enum class BoneProperty { X, Y, ROTATION, SCALE_X, SCALE_Y, ALPHA };
using BoneValues = std::array<double, 6>;

/// One property of one bone through a clip.
struct SkeletonTrack {
    struct Key {
        double time;
        double value;
        /// The way to the next key; without one the value jumps there.
        std::optional<Ease> ease;
    };
    int bone;
    BoneProperty property;
    std::vector<Key> keys;  // at least one, by rising time

    double at(double time) const;
};

struct SkeletonClip {
    std::string name;
    double length;
    int plays;  // 0: endless
    std::vector<SkeletonTrack> tracks;
    /// The bones that the tracks move, with all that hangs on them; parents first.
    std::vector<int> moving;
};

/// What a skeleton file says. All armatures of the name share it.
struct SkeletonData {
    struct Region {
        std::string name;
        Rectangle place;
        Rectangle frame;
        Point pivot;  // the point of the whole picture that lies on the bone
    };
    struct Bone {
        std::string name;
        int parent;  // stands before its children; -1 for the first bone
        BoneValues own;
    };
    struct Slot {
        int bone;
        std::string region;  // empty: shows nothing yet
    };

    std::vector<Region> regions;
    std::vector<Bone> bones;
    std::vector<Slot> slots;  // from back to front
    std::vector<SkeletonClip> clips;
    std::string defaultClip;
    std::shared_ptr<Atlas> atlas;

    const SkeletonClip* clip(std::string_view clipName) const;
    /// A picture of the region, placed as on its bone; null when there is none.
    std::shared_ptr<Image> picture(std::string_view region) const;
};

}  // namespace platform

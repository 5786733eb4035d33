#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "platform/data/Bytes.h"
#include "platform/data/Result.h"

namespace platform {

class Armature;
class Atlas;
class Display;
class Image;
struct SkeletonData;

/// Reads skeleton files and builds armatures from them. One a client.
class SkeletonFactory {
public:
    explicit SkeletonFactory(Display& display);
    ~SkeletonFactory();

    /// Keeps the skeleton and its pictures under the name; a damaged file changes nothing.
    Done parse(BytesView file, const std::string& name);
    bool has(std::string_view name) const;
    /// The pictures of the skeleton, or null.
    std::shared_ptr<Atlas> atlas(std::string_view name) const;
    /// Drops the skeleton. Armatures that still live keep it.
    void remove(std::string_view name);

    /// A new armature, independent of all others; null for an unknown name.
    std::shared_ptr<Armature> build(std::string_view name) const;
    /// A picture of the skeleton's atlas, placed as on its bone; null when it has none of that
    /// name.
    std::shared_ptr<Image> picture(std::string_view skeleton, std::string_view region) const;

private:
    Display& display_;
    std::map<std::string, std::shared_ptr<SkeletonData>, std::less<>> skeletons_;
};

}  // namespace platform

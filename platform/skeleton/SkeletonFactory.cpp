/*
 * Makes skeletons out of PNG files, keeps them by name and builds armatures and pictures from
 * them. parse() is the way in: it reads the description, decodes the picture of the same bytes,
 * makes a texture and cuts it into an atlas. The lookups then share what lies in the map, and
 * build() hands the armature a shared pointer to the skeleton, so dropping the map's entry doesn't
 * take the data away from it.
 */
#include "platform/skeleton/SkeletonFactory.h"

#include "platform/display/Atlas.h"
#include "platform/display/Display.h"
#include "platform/display/Image.h"
#include "platform/skeleton/Armature.h"
#include "platform/skeleton/SkeletonReader.h"

namespace platform {

namespace {

/// Takes in a pixel of the transparent space around a picture: the GPU smooths only what lies
/// inside, so a straight side that fills its region to the edge would be jagged when it turns.
std::shared_ptr<Texture> withSmoothEdges(const Texture& atlas, Rectangle place, Rectangle frame) {
    const Rectangle whole{0, 0, atlas.width(), atlas.height()};
    // The cut at the atlas border means that a side may not grow. In an atlas of 64 x 64, a place
    // of 20 x 20 at (10, 0) becomes 22 x 21 at (9, 0).
    const Rectangle grown =
        intersect(whole, {place.x - 1, place.y - 1, place.width + 2, place.height + 2});
    // The frame's offset counts from the corner of the cut piece. Where that corner moved out by
    // one, an offset of 0 becomes -1, so the picture itself stays where it was.
    frame.x -= place.x - grown.x;
    frame.y -= place.y - grown.y;
    return atlas.part(grown, frame);
}

std::shared_ptr<Atlas> makeAtlas(const SkeletonData& data, std::shared_ptr<Texture> texture) {
    Atlas::Parts parts;
    for (const auto& region : data.regions)
        parts[region.name] = withSmoothEdges(*texture, region.place, region.frame);
    return std::make_shared<Atlas>(std::move(texture), std::move(parts));
}

}  // namespace

SkeletonFactory::SkeletonFactory(Display& display) : display_(display) {}

SkeletonFactory::~SkeletonFactory() = default;

Done SkeletonFactory::parse(BytesView file, const std::string& name) {
    auto data = readSkeleton(file);
    if (!data) return data.error();
    const auto bitmap = decodePicture(file);
    if (!bitmap) return bitmap.error();
    auto texture = display_.makeTexture(*bitmap);
    if (!texture) return texture.error();
    data->atlas = makeAtlas(*data, *texture);
    // Each failure has returned before this line, so an older skeleton of the name is replaced
    // only by a complete one.
    skeletons_[name] = std::make_shared<SkeletonData>(std::move(*data));
    return done();
}

bool SkeletonFactory::has(std::string_view name) const { return skeletons_.contains(name); }

std::shared_ptr<Atlas> SkeletonFactory::atlas(std::string_view name) const {
    const auto found = skeletons_.find(name);
    return found == skeletons_.end() ? nullptr : found->second->atlas;
}

void SkeletonFactory::remove(std::string_view name) {
    if (const auto found = skeletons_.find(name); found != skeletons_.end())
        skeletons_.erase(found);
}

std::shared_ptr<Armature> SkeletonFactory::build(std::string_view name) const {
    const auto found = skeletons_.find(name);
    return found == skeletons_.end() ? nullptr : std::make_shared<Armature>(found->second);
}

std::shared_ptr<Image> SkeletonFactory::picture(std::string_view skeleton,
                                                std::string_view region) const {
    const auto found = skeletons_.find(skeleton);
    return found == skeletons_.end() ? nullptr : found->second->picture(region);
}

}  // namespace platform

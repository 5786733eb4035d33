#include "client/core/looks/ObjectSpriteRepository.h"

#include "base/ClassInfo.h"
#include "base/PackagedTable.h"

namespace quill {

BOOST_DESCRIBE_STRUCT(ObjectSpriteData, (),
                      (name, color, sheet, asset, boneAnimation, colorSwap, colorPrefix, flip))

INJECTABLE(ObjectSpriteRepository)

namespace {

std::string withColor(std::string_view name, std::string_view color) {
    return std::string(name) + "|" + std::string(color);
}

}  // namespace

void ObjectSpriteRepository::load(const platform::XmlElement& table) {
    for (ObjectSpriteData& data : readRows<ObjectSpriteData>(table, "Object")) {
        if (!data.colorSwap.empty()) {
            colorSwaps_[data.name].push_back(std::move(data));
        } else {
            const bool forAll = data.name.empty() || data.color.empty();
            sprites_[forAll ? data.name : withColor(data.name, data.color)] = std::move(data);
        }
    }
}

const ObjectSpriteData* ObjectSpriteRepository::getSprite(std::string_view name,
                                                          std::string_view color) {
    const std::string key = withColor(name, color);
    if (const auto found = sprites_.find(key); found != sprites_.end()) return &found->second;
    if (const auto found = sprites_.find(name); found != sprites_.end()) return &found->second;
    if (!name.starts_with("castle-")) return nullptr;
    ObjectSpriteData& castle = sprites_[key];
    castle.name = name;
    castle.color = color;
    castle.boneAnimation = castle.name + "-" + castle.color;
    return &castle;
}

const ObjectSpriteRepository::Rows* ObjectSpriteRepository::getColors(std::string_view name) const {
    const auto found = colorSwaps_.find(name);
    return found == colorSwaps_.end() ? nullptr : &found->second;
}

}  // namespace quill

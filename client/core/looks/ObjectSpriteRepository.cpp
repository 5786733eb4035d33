#include "client/core/looks/ObjectSpriteRepository.h"

#include "base/ClassInfo.h"
#include "base/PackagedTable.h"

namespace quill {

INJECTABLE(ObjectSpriteRepository)

namespace {

std::string withColor(std::string_view name, std::string_view color) {
    return std::string(name) + "|" + std::string(color);
}

}  // namespace

void ObjectSpriteRepository::load(const platform::XmlElement& table) {
    forEachRow(table, "Object", [this](const PackagedRow& row) {
        ObjectSpriteData data = {
            .name = row.text("name"),
            .color = row.text("color"),
            .sheet = row.text("sheet"),
            .asset = row.text("asset"),
            .boneAnimation = row.text("boneAnimation"),
            .colorSwap = row.text("colorSwap"),
            .colorPrefix = row.text("colorPrefix"),
            .flip = row.flag("flip"),
        };
        if (!data.colorSwap.empty()) {
            colorSwaps_[data.name].push_back(std::move(data));
        } else {
            const bool forAll = data.name.empty() || data.color.empty();
            sprites_[forAll ? data.name : withColor(data.name, data.color)] = std::move(data);
        }
    });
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

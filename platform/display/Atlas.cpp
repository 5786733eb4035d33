#include "platform/display/Atlas.h"

#include <fmt/format.h>

#include <cmath>

#include "platform/data/Numbers.h"
#include "platform/data/Xml.h"
#include "platform/display/Texture.h"

namespace platform {
namespace {

Result<Rectangle> rectangle(const XmlElement& element, const char* const (&names)[4]) {
    double numbers[4];
    for (int i = 0; i < 4; ++i) {
        numbers[i] = toNumber(element.attribute(names[i]));
        if (!element.hasAttribute(names[i]) || !std::isfinite(numbers[i])) {
            return Error{
                fmt::format("the region {} has no {}", element.attribute("name"), names[i])};
        }
    }
    return Rectangle{numbers[0], numbers[1], numbers[2], numbers[3]};
}

}  // namespace

Result<std::shared_ptr<Atlas>> Atlas::read(std::string_view xml, std::shared_ptr<Texture> texture) {
    const auto root = parseXml(xml);
    if (!root) return root.error();
    Parts parts;
    for (const XmlElement& element : root->children) {
        if (element.name != "Region") continue;
        const auto region = rectangle(element, {"x", "y", "width", "height"});
        if (!region) return region.error();
        const auto frame = rectangle(element, {"frameX", "frameY", "frameWidth", "frameHeight"});
        if (!frame) return frame.error();
        if (region->x < 0 || region->y < 0 || region->x + region->width > texture->width() ||
            region->y + region->height > texture->height()) {
            return Error{
                fmt::format("the region {} lies outside the picture", element.attribute("name"))};
        }
        parts.emplace(element.attribute("name"), texture->part(*region, *frame));
    }
    return std::make_shared<Atlas>(std::move(texture), std::move(parts));
}

std::shared_ptr<Texture> Atlas::find(std::string_view name) const {
    const auto found = parts_.find(name);
    return found == parts_.end() ? nullptr : found->second;
}

std::vector<std::shared_ptr<Texture>> Atlas::startingWith(std::string_view prefix) const {
    std::vector<std::shared_ptr<Texture>> found;
    for (auto part = parts_.lower_bound(prefix);
         part != parts_.end() && part->first.starts_with(prefix); ++part) {
        found.push_back(part->second);
    }
    return found;
}

}  // namespace platform

#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/TextMap.h"

namespace platform {
struct XmlElement;
}

namespace quill {

/// The pictures of a piece, for one colour of its owner or for all. A row with `colorSwap` says
/// instead which bone of its skeleton gets a texture in the owner's colour.
struct ObjectSpriteData {
    std::string name;
    std::string color;
    std::string sheet;
    std::string asset;
    std::string boneAnimation;
    std::string colorSwap;
    std::string colorPrefix;
    bool flip = false;  // drawn looking the other way
};

/// The packaged table of the pictures of pieces and castles.
class ObjectSpriteRepository {
public:
    using Rows = std::vector<ObjectSpriteData>;

    void load(const platform::XmlElement& table);

    /// The entry for the owner's colour, else the one for all colours, else null. Castles need
    /// none: theirs is made when it is first asked for.
    const ObjectSpriteData* getSprite(std::string_view name, std::string_view color);
    /// The colour swaps of a skeleton, in the table's order; null when it has none.
    const Rows* getColors(std::string_view name) const;

private:
    TextMap<ObjectSpriteData> sprites_;  // by name, or by name and colour
    TextMap<Rows> colorSwaps_;
};

}  // namespace quill

#pragma once

#include <string>

#include "base/PackagedTable.h"

namespace quill {

/// What an effect, or the glow of a foil piece, shows on the piece.
struct EffectSpriteData {
    static constexpr const char* ELEMENT = "Effect";

    std::string name;
    std::string sheet;
    std::string asset;
    std::string boneAnimation;  // instead of the sheet
    bool behind = false;
    double scale = 1;
};
BOOST_DESCRIBE_STRUCT(EffectSpriteData, (), (name, sheet, asset, boneAnimation, behind, scale))

/// The packaged table of what effects show on pieces.
class EffectSpriteRepository : public PackagedTable<EffectSpriteData> {};

}  // namespace quill

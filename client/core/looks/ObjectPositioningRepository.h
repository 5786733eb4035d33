#pragma once

#include <string>
#include <string_view>

#include "base/Inject.h"
#include "base/PackagedTable.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class GraphicSourceStrategy;
class MatchContent;
class SpriteAssetStrategy;

/// How a piece, its ring and its shadow lie on the tile, in design points.
struct ObjectPositioningData {
    static constexpr const char* ELEMENT = "Object";
    static constexpr double NO_SHADOW_X = -999;

    std::string name;
    double offsetX = 0;
    double offsetY = 0;
    double offsetZ = 0;
    double retOffsetX = 0;  // of the ring; it turns with the piece
    double retOffsetY = 0;
    double retScale = 1;
    double effectIconsX = 0;
    double shadowScale = 0;  // 0: by the width of the picture
    double shadowX = NO_SHADOW_X;
};
BOOST_DESCRIBE_STRUCT(ObjectPositioningData, (),
                      (name, offsetX, offsetY, offsetZ, retOffsetX, retOffsetY, retScale,
                       effectIconsX, shadowScale, shadowX))

/// The packaged table of positions on the tile.
class ObjectPositioningRepository : public PackagedTable<ObjectPositioningData> {
public:
    /// The entry of the name, else of the art that the card of this name shows, else a blank one.
    const ObjectPositioningData& getData(std::string_view name) const;
    /// Of a piece of the match. Skins of castles may have entries of their own.
    const ObjectPositioningData& get(const Piece& piece) const;

private:
    Inject<GraphicSourceStrategy> graphics_;
    Inject<MatchContent> content_;
    Inject<SpriteAssetStrategy> pictures_;
};

}  // namespace quill

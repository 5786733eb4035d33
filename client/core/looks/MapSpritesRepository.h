#pragma once

#include <string>
#include <string_view>

#include "base/PackagedTable.h"

namespace quill {

/// The pictures of the shadows on a map.
struct MapSpriteData {
    static constexpr const char* ELEMENT = "Object";

    std::string name;
    std::string shadow;         // under pieces
    std::string deckShadowKey;  // under the deck, where it differs
};
BOOST_DESCRIBE_STRUCT(MapSpriteData, (), (name, shadow, deckShadowKey))

/// The packaged table of the maps' shadows.
class MapSpritesRepository : public PackagedTable<MapSpriteData> {
public:
    const MapSpriteData* get(std::string_view map) const { return getData(map); }
};

}  // namespace quill

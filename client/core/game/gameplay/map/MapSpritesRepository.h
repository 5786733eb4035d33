#pragma once

#include <string>
#include <string_view>

#include "framework/util/TextMap.h"

namespace platform {
struct XmlElement;
}

namespace client {

/// The pictures of the shadows on a map.
struct MapSpriteData {
    std::string name;
    std::string shadow;         // under pieces
    std::string deckShadowKey;  // under the deck, where it differs
};

/// The packaged table of the maps' shadows.
class MapSpritesRepository {
public:
    void load(const platform::XmlElement& table);
    /// Null for a map without an entry.
    const MapSpriteData* get(std::string_view map) const;

private:
    TextMap<MapSpriteData> maps_;
};

}  // namespace client

#include "client/core/looks/MapSpritesRepository.h"

#include "base/ClassInfo.h"

namespace quill {

INJECTABLE(MapSpritesRepository)

MapSpriteData MapSpriteData::read(const PackagedRow& row) {
    return {
        .name = row.text("name"),
        .shadow = row.text("shadow"),
        .deckShadowKey = row.text("deckShadowKey"),
    };
}

}  // namespace quill

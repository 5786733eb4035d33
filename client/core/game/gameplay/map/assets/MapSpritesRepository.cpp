/*
 * Reads one packaged row into a MapSpriteData, column by column, and registers the repository with
 * the injector.
 */
#include "core/game/gameplay/map/assets/MapSpritesRepository.h"

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(MapSpritesRepository)

MapSpriteData MapSpriteData::read(const PackagedRow& row) {
    return {
        .name = row.text("name"),
        .shadow = row.text("shadow"),
        .deckShadowKey = row.text("deckShadowKey"),
    };
}

}  // namespace client

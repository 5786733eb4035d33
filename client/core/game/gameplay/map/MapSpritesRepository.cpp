/*
 * Keeps the shadow rows by map name. Loading again doesn't clear the table: rows of the same name
 * are replaced, others stay.
 */
#include "core/game/gameplay/map/MapSpritesRepository.h"

#include "framework/injector/ClassInfo.h"
#include "framework/util/PackagedTable.h"

namespace client {

INJECTABLE(MapSpritesRepository)

void MapSpritesRepository::load(const platform::XmlElement& table) {
    forEachRow(table, "Object", [this](const PackagedRow& row) {
        maps_[row.text("name")] = {row.text("name"), row.text("shadow"), row.text("deckShadowKey")};
    });
}

const MapSpriteData* MapSpritesRepository::get(std::string_view map) const {
    const auto found = maps_.find(map);
    // Points into maps_, so it is valid no longer than the entry.
    return found == maps_.end() ? nullptr : &found->second;
}

}  // namespace client

/*
 * Reads the zones of a map from their texts once, at loading, and afterwards answers from the
 * parsed forms. Rectangles stay rectangles, while spawn, middle and teleport zones become lists of
 * single tiles. The getters hand out pointers and references into the map itself, so these must
 * not outlive it.
 */
#include "rules/state/map/Map.h"

#include <algorithm>
#include <array>

#include "base/Split.h"
#include "platform/data/Numbers.h"
#include "rules/state/map/BooleanMap2D.h"

namespace quill {

namespace {

/// "12,10"
Tile readTile(std::string_view text) {
    // Without a comma, find gives npos; cutting it to the text's length makes the whole text x and
    // leaves y at 0.
    const std::size_t comma = std::min(text.find(','), text.size());
    return {platform::toInt32(text.substr(0, comma)),
            comma < text.size() ? platform::toInt32(text.substr(comma + 1)) : 0};
}

/// "12,10|13,14", or a single tile
TileRect readRect(std::string_view text) {
    const std::size_t bar = text.find('|');
    const Tile first = readTile(text.substr(0, bar));
    // The corners are not sorted: "13,14|12,10" gives left 13 and right 12, a rectangle that
    // contains nothing.
    const Tile last = bar == text.npos ? first : readTile(text.substr(bar + 1));
    return {first.x, first.y, last.x, last.y};
}

/// "14,12?13,10|13,11"
TileList readList(std::string_view text) {
    TileList tiles;
    for (const std::string& piece : split(text, '?')) {
        const TileRect rect = readRect(piece);
        // Walking the board instead of the rectangle drops tiles outside it, however large the
        // rectangle is. The example gives 14,12, then 13,10 and 13,11; pieces that overlap give
        // their shared tiles twice.
        for (std::int32_t x = BooleanMap2D::offsetX;
             x < BooleanMap2D::offsetX + BooleanMap2D::width; ++x) {
            for (std::int32_t y = BooleanMap2D::offsetY;
                 y < BooleanMap2D::offsetY + BooleanMap2D::height; ++y) {
                if (rect.contains(x, y)) tiles.push_back({x, y});
            }
        }
    }
    return tiles;
}

}  // namespace

void Map::fields(Fields& field) {
    field("name", name);
    field("isV2", isV2);
    field("background_image", background_image);
    field("side1_buildable", side1_buildable);
    field("side2_buildable", side2_buildable);
    field("side1_spawn", side1_spawn);
    field("side2_spawn", side2_spawn);
    field("side1_forbid_enemy", side1_forbid_enemy);
    field("side2_forbid_enemy", side2_forbid_enemy);
    field("mid_spawn", mid_spawn);
    field("teleport_spawn", teleport_spawn);
}

void Map::load(const json::object& row) {
    // This has to come first, since the lines below parse the texts that fields names.
    ServerLoaded::load(row);
    // Without a text the optional stays unset, which getForbidEnemyRect reports as null rather
    // than as a rectangle at 0,0.
    if (!side1_forbid_enemy.empty()) side1_.forbidEnemy = readRect(side1_forbid_enemy);
    if (!side2_forbid_enemy.empty()) side2_.forbidEnemy = readRect(side2_forbid_enemy);
    side1_.spawn = readList(side1_spawn);
    side2_.spawn = readList(side2_spawn);
    side1_.buildable = readRect(side1_buildable);
    side2_.buildable = readRect(side2_buildable);
    mid_ = readList(mid_spawn);
    teleport_ = readList(teleport_spawn);
}

const Map::Side* Map::side(std::int32_t number) const {
    if (number == 1) return &side1_;
    return number == 2 ? &side2_ : nullptr;
}

const TileRect* Map::getBuildableRect(std::int32_t number) const {
    const Side* zones = side(number);
    return zones ? &zones->buildable : nullptr;
}

const TileList* Map::getUnitSpawnRect(std::int32_t number) const {
    const Side* zones = side(number);
    return zones ? &zones->spawn : nullptr;
}

const TileRect* Map::getForbidEnemyRect(std::int32_t number) const {
    const Side* zones = side(number);
    return zones && zones->forbidEnemy ? &*zones->forbidEnemy : nullptr;
}

const TileList& Map::getDirectMidRect() {
    static const TileList MIDDLE = {{16, 11}, {16, 12}, {16, 13}};
    return MIDDLE;
}

bool Map::isPtInList(Tile point, const TileList& list) {
    return std::ranges::find(list, point) != list.end();
}

bool Map::isPlayable() const {
    // Looks at the raw texts, not at the parsed zones, so a spawn text whose tiles all lie off the
    // board still counts.
    return !side1_buildable.empty() && !side2_buildable.empty() && !side1_spawn.empty() &&
           !side2_spawn.empty();
}

std::string Map::getBackgroundImage() const {
    constexpr const char* DEFAULT = "maps/qm_bg_01_2160_1620.jpg";
    constexpr std::array GRASSLAND = {"small", "tutorial", "ninjas", "pirates_improved",
                                      "crusaders"};
    // Decided before the names, so a V2 map called "viking" does not get the frozen picture.
    if (isV2) return background_image.empty() ? DEFAULT : "maps/" + background_image;
    if (name == "viking") return "maps/qm_bg_frozen_2160_1620.jpg";
    // The name is a std::string, so this compares the characters and not the pointers.
    const bool grassland = std::ranges::find(GRASSLAND, name) != GRASSLAND.end();
    return grassland ? "maps/qm_bg_grassland_2160_1620.jpg" : DEFAULT;
}

}  // namespace quill

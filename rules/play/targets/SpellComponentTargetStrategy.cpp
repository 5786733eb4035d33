/*
 * Reads the target text of a card and lays a component's area around it as a map of tiles. A text
 * with coordinates is used directly; otherwise the match looks up the piece, whose place becomes
 * the centre. Both ways end in getTargetData, which copies the component's cached data and fills
 * in the area.
 */
#include "rules/play/targets/SpellComponentTargetStrategy.h"

#include "base/Split.h"
#include "platform/data/Numbers.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(SpellComponentTargetStrategy)

namespace {

/// "3x1" is a width and a height, of which the larger half lies after the centre; "3" a square,
/// whose side an even number doesn't widen; anything else the centre alone.
TileRect readArea(std::string_view area, Tile centre) {
    const std::size_t cross = area.find('x');
    if (cross == area.npos) {
        // "3" gives a reach of 1 and so 3 tiles a side; "4" gives 3 / 2 = 1 as well.
        const std::int32_t reach = (platform::toInt32(area) - 1) / 2;
        return {centre.x - reach, centre.y - reach, centre.x + reach, centre.y + reach};
    }
    const std::int32_t width = platform::toInt32(area.substr(0, cross));
    const std::int32_t height = platform::toInt32(area.substr(cross + 1));
    // "4x1" around 13,11 starts at 13 - 3 / 2 = 12 and ends at 15: one tile before the centre, two
    // after it.
    const Tile first{centre.x - (width - 1) / 2, centre.y - (height - 1) / 2};
    return {first.x, first.y, first.x + width - 1, first.y + height - 1};
}

BooleanMap2D mark(const TileRect& area) {
    BooleanMap2D tiles;
    for (std::int32_t x = tiles.offsetX; x < tiles.offsetX + tiles.width; ++x) {
        for (std::int32_t y = tiles.offsetY; y < tiles.offsetY + tiles.height; ++y) {
            // Walking the map's own tiles cuts off what hangs over the edge and keeps setFast
            // within bounds.
            if (area.contains(x, y)) tiles.setFast(true, x, y);
        }
    }
    return tiles;
}

}  // namespace

std::optional<platform::Point> readPoint(std::string_view target) {
    const auto parts = split(target, ',');
    if (parts.size() != 2) return {};
    return platform::Point{platform::toNumber(parts[0]), platform::toNumber(parts[1])};
}

std::optional<Tile> readTargetTile(std::string_view target) {
    const auto point = readPoint(target);
    if (!point) return {};
    const Tile tile = tileOf(*point);
    // "13.5,11" names a point but no whole tile, so it fails this comparison.
    return platform::Point(tile.x, tile.y) == *point ? std::optional(tile) : std::nullopt;
}

SpellComponentTargetData SpellComponentTargetStrategy::getTargetData(
    const SpellComponent& component, std::optional<platform::Point> point) const {
    SpellComponentTargetData data = component.targetCacheData;
    if (data.everywhere || data.chain) return data;
    // Without a point the area is present but has no tile marked.
    data.area.emplace();
    if (point) {
        data.area = mark(readArea(component.area, tileOf(*point)));
    }
    return data;
}

SpellComponentTargetData SpellComponentTargetStrategy::getFromAction(
    const SpellComponent& component, const SpellAction* action,
    std::string_view primaryTarget) const {
    if (const auto point = readPoint(primaryTarget)) return getTargetData(component, point);
    const Piece piece = match_->getTargetFromAction(action, primaryTarget);
    if (!piece) return getTargetData(component);
    return getTargetData(component, platform::Point(piece->x(), piece->y()));
}

}  // namespace quill

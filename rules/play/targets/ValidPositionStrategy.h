#pragma once

#include <algorithm>
#include <cstdint>
#include <string_view>

#include "base/BusListener.h"
#include "base/Inject.h"
#include "rules/state/map/Tile.h"

namespace quill {

class MapObjectIndex;
class MapsModel;
class MatchModel;
class StealthDisplayStrategy;

/// The tiles of pieces that are about to appear.
class PendingSpaceOccupied : public BusListener {
public:
    void postConstruct();

    void add(Tile tile) { tiles_.push_back(tile); }
    /// Also a tile that was added several times.
    void release(Tile tile) { std::erase(tiles_, tile); }
    bool has(Tile tile) const { return std::ranges::find(tiles_, tile) != tiles_.end(); }

private:
    void clear() { tiles_.clear(); }

    TileList tiles_;
};

/// Whether a tile can hold a piece.
class ValidPositionStrategy {
public:
    /// No tile is, before a map is loaded.
    bool inBounds(std::int32_t x, std::int32_t y) const;
    /// Whether the player may not enter the tile.
    bool isEnemySpawn(std::int32_t x, std::int32_t y, std::string_view userId) const {
        return getEnemySpawn(userId).contains({x, y});
    }
    /// The tiles that the player may not enter, for who asks about many.
    struct Zones {
        bool contains(Tile tile) const {
            return (first && first->contains(tile)) || (second && second->contains(tile));
        }
        const TileRect* first = nullptr;
        const TileRect* second = nullptr;
    };
    Zones getEnemySpawn(std::string_view userId) const;
    /// Whether a piece can be put there. Those about to appear hold their tiles already.
    bool isValid(std::int32_t x, std::int32_t y, std::string_view owner) const;
    /// As the player sees it: hidden enemies leave a tile free.
    bool isAppearsValidIgnoringStealth(std::int32_t x, std::int32_t y,
                                       std::string_view owner) const;

    /// Whether the player may put a piece there; an enemy that they can't see will make room.
    bool isFreeInSight(Tile tile, std::string_view owner) const;

private:
    Inject<MapObjectIndex> index_;
    Inject<MapsModel> maps_;
    Inject<MatchModel> match_;
    Inject<PendingSpaceOccupied> pending_;
    Inject<StealthDisplayStrategy> stealth_;
};

}  // namespace quill

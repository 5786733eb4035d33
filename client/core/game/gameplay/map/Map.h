#pragma once

#include <optional>

#include "core/game/gameplay/map/Tile.h"
#include "framework/remote/http/ServerLoaded.h"

namespace client {

/// A map with its zones: one row of the content table "Map".
class Map : public ServerLoaded {
public:
    void load(const json::object& row) override;

    // Null for any side but 1 and 2.
    /// Where the side may build.
    const TileRect* getBuildableRect(std::int32_t side) const;
    /// Where the side may summon units.
    const TileList* getUnitSpawnRect(std::int32_t side) const;
    /// Which tiles the side's enemy may not enter; null when there are none.
    const TileRect* getForbidEnemyRect(std::int32_t side) const;
    TileList getMidRect() const;
    TileList getTeleportRect() const;
    static const TileList& getDirectMidRect();

    /// Fractions of the coordinates are cut off.
    static bool isInList(double x, double y, const TileList& list);
    static bool isPtInList(Tile point, const TileList& list) {
        return isInList(point.x, point.y, list);
    }

    /// Whether all zones that a map can't do without are there.
    bool isComplete() const;
    std::string getBackgroundImage() const;

    std::string name;
    bool isV2 = false;  // the background is the row's own, else the name decides
    std::string background_image;
    std::string side1_buildable, side2_buildable;
    std::string side1_spawn, side2_spawn;
    std::string side1_forbid_enemy, side2_forbid_enemy;
    std::string mid_spawn;
    std::string teleport_spawn;

protected:
    void fields(Fields& field) override;

private:
    struct Side {
        std::optional<TileRect> forbidEnemy;
        TileList spawn;
        TileRect buildable;
    };
    const Side* side(std::int32_t number) const;

    Side sides_[2];
};

}  // namespace client

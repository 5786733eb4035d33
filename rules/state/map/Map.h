#pragma once

#include <optional>

#include "base/ServerLoaded.h"
#include "rules/state/map/Tile.h"

namespace quill {

/// A map with its zones: one row of the content table "Map".
class Map : public ServerLoaded {
public:
    void load(const json::object& row) override;

    // The zones of side 1 or 2; null for any other number.
    /// Where the side may build.
    const TileRect* getBuildableRect(std::int32_t side) const;
    /// Where the side may summon units.
    const TileList* getUnitSpawnRect(std::int32_t side) const;
    /// Which tiles the side's enemy may not enter; null also when the map has no such zone.
    const TileRect* getForbidEnemyRect(std::int32_t side) const;

    const TileList& getMidRect() const { return mid_; }
    const TileList& getTeleportRect() const { return teleport_; }
    static const TileList& getDirectMidRect();

    static bool isPtInList(Tile point, const TileList& list);

    /// Whether both sides have a place to build and to summon, without which nobody could play.
    bool isPlayable() const;
    /// The path of the picture under the board.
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

    Side side1_, side2_;
    TileList mid_;
    TileList teleport_;
};

}  // namespace quill

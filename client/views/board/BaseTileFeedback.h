#pragma once

#include <cstdint>
#include <string>

#include "base/BusListener.h"
#include "rules/state/map/BooleanMap2D.h"
#include "rules/state/map/Tile.h"

namespace quill {

class GetTileDisplayPoint;
class ObjectView;

/// The colours of whole tiles, and of what else belongs to them.
namespace TileColours {
inline constexpr std::uint32_t PLACE = 0xDDB8FF;  // lavender is seen on grass, snow and sand
inline constexpr std::uint32_t POINTER = 0xFFC93C;
}  // namespace TileColours

/// Marks whole tiles of the board in one colour.
class BaseTileFeedback : public BusListener {
public:
    bool isShowing() const { return tiles_.hasAnyActive(); }

protected:
    struct Looks {
        const char* name;  // begins the names of its pictures
        std::uint32_t rgb;
        double alpha;
        std::int32_t layer;
    };
    explicit BaseTileFeedback(const Looks& looks) : looks_(looks) {}

    /// In place of those that are marked now; the ones that stay don't flicker.
    void show(const BooleanMap2D& tiles);
    void hideAll() { show({}); }

    const BooleanMap2D& tiles() const { return tiles_; }

private:
    void mark(Tile tile);

    Inject<GetTileDisplayPoint> points_;
    Inject<ObjectView> objects_;
    const Looks looks_;
    BooleanMap2D tiles_;
};

}  // namespace quill

#pragma once

#include "platform/data/Geometry.h"

namespace quill {

/// How the flat board becomes a picture: rows that lie farther back are drawn smaller and nearer to
/// the middle. A point of the board counts pixels from the tile (0, 0), as if all tiles were as
/// large as in front; a point of the view is where that is drawn, before the camera.
class PerspectiveScale {
public:
    /// In pixels; the board's own size follows from it.
    void setTileSize(platform::Point size) { tile_ = size; }
    platform::Point tileSize() const { return tile_; }

    platform::Point getPosition(platform::Point board) const;
    /// Right to a pixel, and one pixel farther back.
    platform::Point inverseGetPosition(platform::Point view) const;
    /// The size of what stands there; 1 in the middle row.
    double getScale(platform::Point board) const;

    // Points of a tile, which may have fractions.
    platform::Point getRealTileCenter(platform::Point tile) const;
    /// Where a piece stands.
    platform::Point getUnitTileCenter(platform::Point tile) const;

private:
    double scaleAt(double y) const;

    platform::Point tile_{116, 84};
};

}  // namespace quill

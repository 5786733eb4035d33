#pragma once

#include <array>

#include "client/core/board/GameObject.h"
#include "platform/display/DisplayObject.h"
#include "rules/state/map/Tile.h"

namespace quill {

/// A four-sided shape of one colour with soft edges.
class TileShape : public platform::DisplayObject {
public:
    /// On the way round.
    using Corners = std::array<platform::Point, 4>;

    explicit TileShape(std::uint32_t rgb) : rgb_(rgb) {}

    void setCorners(const Corners& corners);

    platform::Rectangle contentBounds() const override;
    void draw(platform::Painter& painter) override;

private:
    std::uint32_t rgb_;
    Corners inner_{};
    Corners outer_{};
};

/// A tile of the board that is marked.
class TileObject : public GameObject {
public:
    /// The tile as it is drawn, which may be mirrored.
    TileObject(ObjectView& view, std::string refId, Tile tile, std::uint32_t rgb);

private:
    void arrange() override;

    Tile tile_;
    std::shared_ptr<TileShape> shape_;
};

}  // namespace quill

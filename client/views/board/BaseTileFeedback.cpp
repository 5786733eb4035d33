#include "client/views/board/BaseTileFeedback.h"

#include "client/core/board/GetTileDisplayPoint.h"
#include "client/core/board/ObjectView.h"

namespace quill {

namespace {

constexpr double FADE = 0.12;  // seconds

}  // namespace

void BaseTileFeedback::show(const BooleanMap2D& tiles) {
    for (std::int32_t x = BooleanMap2D::offsetX; x < BooleanMap2D::offsetX + tiles.width; ++x) {
        for (std::int32_t y = BooleanMap2D::offsetY; y < BooleanMap2D::offsetY + tiles.height;
             ++y) {
            const bool wanted = tiles.getFast(x, y);
            if (wanted == tiles_.getFast(x, y)) continue;
            if (wanted) {
                mark({x, y});
            } else {
                objects_->fadeAway(looks_.name + std::to_string(x * 100 + y), FADE);
            }
        }
    }
    tiles_ = tiles;
}

void BaseTileFeedback::mark(Tile tile) {
    const std::string name = looks_.name + std::to_string(tile.x * 100 + tile.y);
    objects_->showTile(points_->flipTile(tile), looks_.layer, name, looks_.rgb);
    const auto object = objects_->find(name);
    object->setAlpha(0);
    tweener_->to(object, FADE, {{OPACITY, looks_.alpha}});
}

}  // namespace quill

#include <gtest/gtest.h>

#include "client/core/board/PerspectiveScale.h"

namespace quill {
namespace {

constexpr double EXACT = 1e-3;
constexpr double A_PIXEL = 1.05;

TEST(PerspectiveScale, DrawsTheBackOfTheBoardSmaller) {
    const PerspectiveScale board;
    const struct {
        const char* name;
        platform::Point point;
        platform::Point view;
        double scale;
    } rows[] = {
        {"back left corner", {1392, 840}, {1475.375, 840}, 0.918403},
        {"front right corner", {2436, 1260}, {2436, 1260}, 1.092975},
        {"middle", {1914, 1050}, {1914, 1032.136}, 1},
        {"a piece behind", board.getUnitTileCenter({12, 10}), {1519.522, 864.995}, 0.92921},
        {"a piece in front", board.getUnitTileCenter({20, 14}), {2367.224, 1196.914}, 1.06759},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        const platform::Point view = board.getPosition(row.point);
        EXPECT_NEAR(view.x, row.view.x, EXACT);
        EXPECT_NEAR(view.y, row.view.y, EXACT);
        EXPECT_NEAR(board.getScale(row.point), row.scale, 1e-5);
    }
}

TEST(PerspectiveScale, FindsThePointUnderAPixel) {
    PerspectiveScale board;
    for (const platform::Point size : {platform::Point{116, 84}, platform::Point{232.4, 168}}) {
        board.setTileSize(size);
        for (double x = 12; x <= 21; x += 0.5) {
            for (double y = 10; y <= 15; y += 0.25) {
                const platform::Point point{x * size.x, y * size.y};
                const platform::Point found = board.inverseGetPosition(board.getPosition(point));
                EXPECT_NEAR(found.x, point.x, A_PIXEL);
                EXPECT_NEAR(found.y + 1, point.y, A_PIXEL);
            }
        }
    }
}

}  // namespace
}  // namespace quill

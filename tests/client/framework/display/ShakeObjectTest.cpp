#include <gtest/gtest.h>

#include "client/framework/display/ShakeObject.h"
#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "tests/support/Client.h"

namespace quill {
namespace {

TEST(ShakeObject, LeavesAnObjectWhereItBelongsHoweverOftenItIsShaken) {
    test::Client client;
    const auto figure = std::make_shared<platform::Quad>(40, 40, 0);
    client.display.stage()->addChild(figure);
    figure->moveTo(100, 50);
    auto& shaker = client.get<ShakeObject>();
    double furthest = 0;
    for (int frame = 0; frame < 60; ++frame) {
        // It walks meanwhile, and is struck again before it has come to rest.
        figure->setX(figure->x() + 1);
        if (frame % 6 == 0 && frame < 30) shaker.shake(figure, {.horizontal = frame % 12 == 0});
        client.advance(1 / 60.0);
        client.display.frame(1 / 60.0);
        furthest = std::max(furthest, std::abs(figure->rotation()));
    }
    EXPECT_GT(furthest, 0);
    EXPECT_EQ(figure->rotation(), 0);
    EXPECT_EQ(figure->x(), 160);
    EXPECT_EQ(figure->y(), 50);
}

}  // namespace
}  // namespace quill

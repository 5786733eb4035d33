#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/core/board/EngineMouseEvent.h"
#include "client/core/board/WorldDisplay.h"
#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "tests/support/Client.h"

namespace quill {
class InputControl;
}  // namespace quill

namespace quill {
namespace {

using testing::ElementsAre;

class Board : public test::Client {
public:
    Board() {
        start<InputControl>();
        auto& world = get<WorldDisplay>();
        world.setGround(std::make_shared<platform::Quad>(1044, 420, 0), {0, 0});
        display.start([&] { return world.view(); }, {});
        display.frame(0);
        for (const auto& event :
             {EngineMouseEvent::MOUSE_DOWN, EngineMouseEvent::CLICK, EngineMouseEvent::MOUSE_UP}) {
            listen(event, [this, event](const BoardPointer& pointer) {
                told.emplace_back(event.name.substr(event.name.find('.') + 1));
                tile = pointer.tile;
            });
        }
        listen(EngineMouseEvent::MOUSE_MOVE,
               [this](const BoardPointer& pointer) { tile = pointer.tile; });
    }

    void press(double x, double y) { stage.send(platform::StageEvent::POINTER_DOWN, {x, y, true}); }
    void move(double x, double y) { stage.send(platform::StageEvent::POINTER_MOVED, {x, y, true}); }
    void release(double x, double y) {
        stage.send(platform::StageEvent::POINTER_UP, {x, y, false});
    }

    std::vector<std::string> told;
    Tile tile;
};

TEST(InputControl, NamesTheTileUnderThePointer) {
    Board board;
    const struct {
        double x, y;
        Tile tile;
    } rows[] = {
        {568, 320, {16, 12}}, {1000, 500, {20, 14}}, {100, 120, {11, 10}}, {568, 110, {16, 9}}};
    for (const auto& row : rows) {
        board.move(row.x, row.y);
        EXPECT_EQ(board.tile, row.tile) << row.x << ", " << row.y;
    }
}

TEST(InputControl, ATouchThatTravelsIsNoClick) {
    Board board;
    board.press(612, 320);
    board.move(630, 324);
    EXPECT_EQ(board.tile, (Tile{16, 12})) << "where it began";
    board.release(630, 324);
    EXPECT_THAT(board.told, ElementsAre("MOUSE_DOWN", "CLICK", "MOUSE_UP"));
    EXPECT_EQ(board.tile, (Tile{16, 12}));

    board.told.clear();
    board.press(568, 320);
    board.move(598, 320);
    board.move(568, 320);
    board.release(568, 320);
    EXPECT_THAT(board.told, ElementsAre("MOUSE_DOWN", "MOUSE_UP"));
}

TEST(InputControl, WorksOnAfterAScreenThatShowedTheBoardIsGone) {
    Board board;
    const auto& view = board.get<WorldDisplay>().view();
    const auto screen = std::make_shared<platform::Container>();
    board.display.stage()->addChild(screen);
    screen->addChild(view);
    screen->removeFromParent(true);
    board.display.stage()->addChild(view);
    board.press(568, 320);
    board.release(568, 320);
    EXPECT_THAT(board.told, ElementsAre("MOUSE_DOWN", "CLICK", "MOUSE_UP"));
}

TEST(InputControl, AMouseOnAPanelIsNotOnTheBoardBelow) {
    Board board;
    board.get<Config>().os = OS_PC;
    int clicks = 0;
    board.listen(EngineMouseEvent::RIGHT_CLICK_STAGE, [&] { ++clicks; });
    const auto panel = std::make_shared<platform::Quad>(200, 200, 0);
    panel->moveTo(468, 220);
    const auto look = [&] {
        board.move(568, 320);
        board.stage.send(platform::StageEvent::RIGHT_CLICK, {568, 320});
    };
    board.display.stage()->addChild(panel);
    look();
    EXPECT_EQ(clicks, 0);
    EXPECT_NE(board.tile, (Tile{16, 12}));
    panel->setTouchable(false);
    look();
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(board.tile, (Tile{16, 12}));
}

TEST(InputControl, ATouchBesideTheBoardIsNotItsOwn) {
    Board board;
    board.press(5, 5);
    board.release(5, 5);
    EXPECT_THAT(board.told, ElementsAre());
}

}  // namespace
}  // namespace quill

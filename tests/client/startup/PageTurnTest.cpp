#include <gtest/gtest.h>

#include "client/controller/Layers.h"
#include "client/controller/View.h"
#include "client/controller/WindowController.h"
#include "tests/support/Player.h"

namespace quill {
namespace {

TEST(PageTurn, LeavesEachTapToTheNextScreen) {
    test::Player player;
    const auto pages = [&] { return player.get<TransitionView>().children().size(); };
    player.advance(1);
    ASSERT_EQ(pages(), 0);
    player.get<FastEventBus>().send(StateEvent::SWITCH_STATE, {States::MY_CARDS});
    for (int i = 0; i < 300 && player.state() != States::MY_CARDS; ++i) player.frame();
    EXPECT_EQ(pages(), 1);
    player.tap({60, 30});  // the way back
    EXPECT_EQ(pages(), 1) << "the page is still being turned";
    player.advance(1);
    EXPECT_EQ(player.state(), States::START_SCREEN);
    EXPECT_EQ(pages(), 0);
}

TEST(PageTurn, IsOverBeforeAWindowComesUp) {
    test::Player player;
    auto& windows = player.get<WindowController>();
    const auto open = [&] { return windows.showWindow(Windows::QUEST_LOG); };
    open();  // its pictures are there from now on
    player.advance(2);
    windows.hideAll();
    player.get<FastEventBus>().send(StateEvent::SWITCH_STATE, {States::MY_CARDS});
    for (int i = 0; i < 300 && player.state() != States::MY_CARDS; ++i) player.frame();
    const auto window = open();
    for (; !player.get<TransitionView>().children().empty(); player.frame()) {
        ASSERT_FALSE(window->isLoaded());
    }
    player.advance(0.1);
    EXPECT_TRUE(window->isLoaded());
}

}  // namespace
}  // namespace quill

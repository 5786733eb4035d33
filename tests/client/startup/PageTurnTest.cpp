#include <gtest/gtest.h>

#include "client/controller/Layers.h"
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

}  // namespace
}  // namespace quill

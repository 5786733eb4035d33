#include <gtest/gtest.h>

#include "core/game/gameplay/actions/ActionEvent.h"
#include "core/game/gameplay/actions/BoardActions.h"
#include "core/game/gameplay/actions/SpellAction.h"
#include "tests/support/Board.h"
#include "worldDisplay/ObjectView.h"

namespace client {
namespace {

/// The figures take their time, and follow the pieces.
TEST(OrdersOnScreen, AreCarriedOutAndSeen) {
    test::Board board;
    int complete = 0;
    const platform::Lifetime life;
    board.get<FastEventBus>().listen(ActionEvent::DISPLAY_COMPLETE, life, [&] { ++complete; });
    const Piece lancer = board.unit("lancer", "ann", 14, 12);
    const Piece squire = board.unit("squire", "ben", 17, 12);
    board.advance(2);
    const auto go = [&](const Action& action) {
        const int before = complete;
        board.get<FastEventBus>().send(ActionEvent::DO, action);
        EXPECT_EQ(complete, before) << "it takes its time";
        for (int i = 0; i < 50 && complete == before; ++i) board.advance(0.1);
        EXPECT_GT(complete, before);
    };
    go(std::make_shared<MovementAction>("ann", lancer->id(), TileList{{15, 12}, {16, 12}}));
    EXPECT_EQ(lancer->tile(), (Tile{16, 12}));
    go(std::make_shared<AttackAction>("ann", lancer->id(), squire->id()));
    const auto cast = [&](const char* card, const std::string& target) {
        const auto action = std::make_shared<SpellAction>("ann", card, target);
        action->isSubAction = action->isAutomatic = true;
        go(action);
    };
    cast("squire", "13,11");
    cast("guard_tower", "13,13");
    const Piece pushed = board.unit("squire", "ben", 15, 10);
    board.advance(1);
    cast("page_turn", pushed->id());
    EXPECT_EQ(pushed->tile(), (Tile{17, 10}));
    cast("terrible_honk", "16,10");
}

/// Or the fall of who dies of the blow would be missing.
TEST(FigureOnScreen, PlaysWhatBeginsInTheMomentInWhichItHasFinished) {
    test::Board board;
    const std::string squire = board.unit("squire", "ben", 17, 12)->id();
    board.advance(1);
    auto& objects = board.get<ObjectView>();
    for (int frames = 20; frames < 32; ++frames) {
        SCOPED_TRACE(frames);
        objects.play(squire, {"", "hit"});
        for (int i = 0; i < frames; ++i) board.frame();
        objects.play(squire, {"", "attack"});
        board.frame();
        EXPECT_EQ(objects.find(squire)->animation(), "attack");
        board.advance(2);
        EXPECT_EQ(objects.find(squire)->animation(), "idle");
    }
}

}  // namespace
}  // namespace client

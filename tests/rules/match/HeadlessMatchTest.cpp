#include <gtest/gtest.h>

#include "core/game/gameplay/map/MapObjectIndex.h"
#include "core/game/gameplay/player/CurrentPlayer.h"
#include "tests/support/Rules.h"

namespace client {
namespace {

TEST(HeadlessMatch, PlaysForWhomeverSitsThere) {
    test::Rules rules;
    EXPECT_EQ(rules.get<CurrentPlayer>().id(), "ann");
    rules.sit("ben");
    EXPECT_EQ(rules.get<CurrentPlayer>().id(), "ben");
    EXPECT_EQ(rules.get<MapObjectIndex>().getOccupant(20, 12)->owner(), "ben");
}

class Steps {
public:
    Chain<> take() {
        co_await Pause{2};
        ++taken;
    }
    Chain<> stumble() {
        co_await Pause{1};
        throw std::runtime_error("stumbled");
    }
    int taken = 0;
};

TEST(HeadlessMatch, EndsWhatRunsInAMatchWithIt) {
    test::Rules rules;
    Steps steps;
    int over = 0;
    rules.match().run(steps.take(), [&] { ++over; });
    rules.match().run(steps.stumble(), [&] { ++over; });
    rules.settle();
    EXPECT_EQ(steps.taken, 1);
    EXPECT_EQ(over, 2) << "an error ends a chain, not the match";

    rules.match().run(steps.take(), [&] { ++over; });
    rules.load(test::matchRecord(), test::matchState());
    rules.settle();
    EXPECT_EQ(steps.taken, 1);
    EXPECT_EQ(over, 2);
}

}  // namespace
}  // namespace client

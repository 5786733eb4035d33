/*
 * Checks that a match in a test can change its player, carry delayed steps and be taken back to a
 * remembered moment. Steps that wait go on while the match settles, and counters show whether they
 * came to their end.
 */
#include <gtest/gtest.h>

#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/MapObjectIndex.h"
#include "tests/support/RandomPlayer.h"
#include "tests/support/Rules.h"

namespace quill {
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

    // This chain is still in its pause when the match is loaded anew. Neither the rest of take()
    // nor the callback runs, so the counts stay at 1 and 2.
    rules.match().run(steps.take(), [&] { ++over; });
    rules.load(test::matchRecord(), test::matchState());
    rules.settle();
    EXPECT_EQ(steps.taken, 1);
    EXPECT_EQ(over, 2);
}

TEST(HeadlessMatch, ComesBackToAMomentWhateverWasTriedOut) {
    test::Rules rules;
    test::Rules other;
    test::RandomPlayer dice(rules, 5);
    const auto board = [](test::Rules& match) { return platform::writeJson(match.state().save()); };
    for (int turn = 0; turn < 20 && rules.victor().empty(); ++turn) {
        const std::string player = rules.match().currentTurn();
        if (const Action wish = dice.wish(player)) rules.play(wish);
        // Taken in the middle of a turn; the six tries and the end of the turn that follow all
        // have to be undone.
        const std::string before = board(rules);
        const auto moment = rules.remember();
        for (int i = 0; i < 6; ++i) {
            if (const Action wish = dice.wish(player)) rules.play(wish);
        }
        const json::object chance = dice.chance();
        rules.endTurn(player, chance);
        rules.goBack(moment);
        ASSERT_EQ(board(rules), before);

        // Another match goes on from there in the same way.
        other.goBack(moment);
        // Both get the same chance, as other draws could lead apart even from one moment.
        rules.endTurn(player, chance);
        other.endTurn(player, chance);
        ASSERT_EQ(board(other), board(rules));
    }
}

}  // namespace
}  // namespace quill

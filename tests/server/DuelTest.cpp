#include <gtest/gtest.h>

#include "labs/match/Duel.h"
#include "tests/support/Rules.h"

namespace lab {
namespace {

const std::string& content() {
    static const std::string CONTENT = platform::writeJson(test::gameContent());
    return CONTENT;
}

TEST(DuelTest, ShowsThreeEqualBoardsFromTheFirstTurnToTheLast) {
    for (const int seed : {1, 2}) {
        Duel duel(seed, content(), false);
        EXPECT_EQ(duel.play(), "") << "seed " << seed << duel.server.log();
    }
}

// Cut lines, silent ones, and a server that is killed in the midst of a turn.
TEST(DuelTest, SurvivesABadNetwork) {
    for (const int seed : {3, 4}) {
        Duel duel(seed, content(), true);
        EXPECT_EQ(duel.play(), "") << "seed " << seed << duel.server.log();
    }
}

}  // namespace
}  // namespace lab

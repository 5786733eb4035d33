/*
 * Ends Ann's turn in a match without a screen and checks the order of the steps, whose turn it is
 * next, the turn count and Ben's gold.
 */
#include <gtest/gtest.h>

#include "core/game/gameplay/actions/ActionEvent.h"
#include "core/game/gameplay/turns/DoEndTurnAction.h"
#include "core/game/gameplay/turns/TurnBegin.h"
#include "tests/support/Ends.h"
#include "tests/support/Rules.h"

namespace client {
namespace {

TEST(HeadlessMatch, PassesTheTurnWithItsStepsInOrder) {
    test::Rules rules;
    const test::Ends ends(rules);
    ASSERT_FALSE(rules.endTurn("ben")) << "it is Ann's turn";
    ASSERT_TRUE(rules.endTurn("ann"));
    // The refused attempt for Ben has left no step in this list.
    EXPECT_EQ(ends.types(),
              "endTurn healthRegen dots castOnExpire upgrade captureCollectResources drawSpells "
              "stealthHintAction ");
    EXPECT_EQ(rules.match().currentTurn(), "ben");
    EXPECT_EQ(rules.state().turnCount, 4);
    EXPECT_EQ(rules.match().getGoldAmount("ben"), 5);
}

}  // namespace
}  // namespace client

/*
 * Plays turns through the full rules and tests what happens between two turns and how a match
 * finds its winner. test::Ends notes which actions finish and in what order, and settle lets steps
 * still under way run out before a test reads the match. Some tests slow the screen down, so that
 * other calls come in while an action is still running. A winner, once found, stays.
 */
#include <gtest/gtest.h>

#include "rules/play/effects/ChangeHealth.h"
#include "rules/play/hand/PlayerResourceModel.h"
#include "rules/play/turns/SubmitTurn.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/actions/TurnActions.h"
#include "rules/state/match/TurnEvent.h"
#include "tests/support/Effects.h"
#include "tests/support/Ends.h"
#include "tests/support/Rules.h"
#include "tests/support/SlowScreen.h"

namespace quill {
namespace {

TEST(Turn, PassesWithItsStepsInOrder) {
    test::Rules rules;
    const test::Ends ends(rules);
    EXPECT_FALSE(rules.endTurn("ben")) << "it is Ann's turn";
    // The match stands at turn 3, and the random list handed in with its end is kept for turn 4.
    // Ben's refused attempt leaves no endTurn of its own in the list below.
    EXPECT_TRUE(rules.endTurn("ann", {{"randomCardList", {3}}}));
    EXPECT_EQ(ends.types(),
              "endTurn healthRegen dots castOnExpire upgrade captureCollectResources drawSpells "
              "stealthHintAction ");
    EXPECT_EQ(rules.match().currentTurn(), "ben");
    EXPECT_EQ(rules.state().turnCount, 4);
    EXPECT_EQ(rules.state().getRandomCardList(4), std::vector<std::int32_t>{3});
}

TEST(Turn, BeginsWithTheFirstOneOnceAndDoesNotCountIt) {
    test::Rules rules;
    int tidied = 0;
    const platform::Lifetime life;
    rules.get<FastEventBus>().listen(TurnEvent::SWITCH_END, life, [&] { ++tidied; });
    rules.begin();
    EXPECT_EQ(rules.match().currentTurn(), "ann");
    EXPECT_EQ(rules.state().turnCount, 3);
    EXPECT_EQ(tidied, 1);
}

TEST(Turn, EndsWithItsMatch) {
    test::Rules rules;
    const test::Ends ends(rules);
    // The new match is loaded while this turn is still ending. Only the first step may show up; a
    // later one would act on the board of the new match.
    rules.get<SubmitTurn>().submit();
    rules.load(test::matchRecord(), test::matchState());
    rules.settle();
    EXPECT_EQ(ends.types(), "endTurn ");
    EXPECT_TRUE(rules.endTurn("ann"));
    EXPECT_EQ(rules.match().currentTurn(), "ben");
}

TEST(Turn, TidiesTheBoard) {
    test::Rules rules;
    // The two dead are added one after the other, so a sweep that skips the entry after a removed
    // one would leave the second. Health of 0 and below both count as dead.
    const Piece dead1 = rules.unit("squire", "ann", 14, 12);
    const Piece dead2 = rules.unit("squire", "ann", 14, 13);
    const Piece knight = rules.unit("shield_knight", "ben", 15, 12);
    const Piece borrowed = rules.unit("squire", "ann", 15, 13);
    dead1->setHealth(0);
    dead2->setHealth(-1);
    knight->armor = 0;
    borrowed->revertOwner = "ben";
    rules.get<PlayerResourceModel>().gainTreasure("ben", 3);
    ASSERT_TRUE(rules.endTurn("ann"));
    EXPECT_EQ(rules.match().getUnits(), (Pieces{knight, borrowed}));
    EXPECT_EQ(knight->armor, 1);
    EXPECT_EQ(borrowed->owner(), "ben");
    EXPECT_EQ(rules.match().getTreasureAmount("ben"), 0);
    EXPECT_EQ(rules.match().getGoldAmount("ben"), 5 + 3) << "treasure comes on top of the maximum";
}

TEST(Turn, BringsGoldAndTakesUpkeep) {
    const struct {
        const char* name;
        std::int32_t maxGold;
        const char* onCastle;
        const char* onUnit;
        std::int32_t gold;
    } rows[] = {
        {"one more each turn", 4, "", "", 5},
        {"up to a limit", 10, "", "", 10},
        {"less what effects take", 4, "reduceGold 2", "", 3},
        {"but never less than nothing", 4, "reduceGold 7", "", 0},
        {"and less the upkeep, if need be on credit", 4, "reduceGold 4", "upkeep 3", -2},
    };
    // Ben's maximum grows by 1 up to 10, and reduceGold is taken off with 0 as the floor. Upkeep
    // comes after that floor, so the last row gives 5 - 4 = 1 and then 1 - 3 = -2.
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        test::Rules rules;
        rules.state().player2_maxGold = row.maxGold;
        test::lay(rules.match().getBuilding("2"), row.onCastle);
        test::lay(rules.unit("squire", "ben", 15, 12), row.onUnit);
        rules.endTurn("ann");
        EXPECT_EQ(rules.match().getGoldAmount("ben"), row.gold);
    }
}

TEST(Victory, GoesToWhoseCastleStandsLonger) {
    const struct {
        const char* name;
        std::int32_t ann, ben;
        const char* victor;
    } rows[] = {
        {"both stand", 1, 1, ""},
        {"Ann's fell", 0, 1, "ben"},
        {"Ben's fell", 1, -2, "ann"},
        {"both, Ann's deeper", -3, -1, "ben"},
        {"both, Ben's deeper", -1, -3, "ann"},
        {"both alike", -1, -1, "tie"},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        test::Rules rules;
        // Health below 0 has to be kept as it is, because it decides when both castles fall: -1
        // beats -3.
        rules.match().getBuilding("1")->setHealth(row.ann);
        rules.match().getBuilding("2")->setHealth(row.ben);
        EXPECT_EQ(rules.victor(), row.victor);
        // Both castles stand again, which must not undo a decision already made.
        rules.match().getBuilding("1")->setHealth(9);
        rules.match().getBuilding("2")->setHealth(9);
        EXPECT_EQ(rules.victor(), row.victor) << "it stays";
    }
    test::Rules rules;
    rules.match().deleteObject(rules.match().getBuilding("1"));
    rules.match().deleteObject(rules.match().getBuilding("2"));
    rules.unit("squire", "ann", 14, 12);
    EXPECT_EQ(rules.victor(), "ben") << "no castle is left to compare";
}

TEST(Victory, IsDecidedWhenAnActionIsOver) {
    // Runs without and with a delay, since the look for a winner may fall between the two parts of
    // the card. The first part brings Ann's castle down, the second takes Ben's to 2 - 9 = -7. A
    // decision in between would see only Ann's castle fallen and name Ben.
    for (const double slowest : {0.0, 0.3}) {
        SCOPED_TRACE(slowest);
        test::Rules rules(test::gameContentWith(test::readObject(R"({
            "Spell": [{"name": "gamble", "component": ["castle_pays_2", "stamp_9"]}],
            "SpellComponent": [{"name": "stamp_9", "handler": "DamageSpell",
                "command": "true_damage", "targets": "enemy_castle", "value": ["9"]}]})")),
                          test::slowScreen(slowest));
        rules.match().getBuilding("1")->setHealth(2);
        rules.match().getBuilding("2")->setHealth(2);
        // What ends just before lets the match look for a winner in the next frame.
        rules.send(TurnEvent::NEW_TURN);
        const auto cast = std::make_shared<SpellAction>("ann", "gamble");
        cast->isAutomatic = cast->isSubAction = true;
        rules.send(ActionEvent::DO, cast);
        rules.settle();
        EXPECT_EQ(rules.victor(), "ann") << "both castles fell, Ben's deeper";
    }
}

TEST(Victory, EndsTheMatchOnceWhoeverGivesUp) {
    test::Rules rules;
    int finalized = 0;
    const platform::Lifetime life;
    rules.get<FastEventBus>().listen(VictoryEvent::FINALIZED, life, [&] { ++finalized; });
    // Giving up is allowed out of turn. It settles the match, so what is asked for later is
    // refused, and another new turn does not announce the end again.
    EXPECT_TRUE(rules.play(std::make_shared<SurrenderAction>("ben"))) << "also in Ann's turn";
    EXPECT_EQ(rules.victor(), "ann");
    EXPECT_FALSE(rules.play(std::make_shared<SurrenderAction>("ann")));
    EXPECT_FALSE(rules.endTurn("ann"));
    rules.send(TurnEvent::NEW_TURN);
    rules.settle();
    EXPECT_EQ(finalized, 1);
    // win is told from the seat that is taken, so Ann has to sit down first.
    rules.sit("ann");
    EXPECT_TRUE(rules.get<VictoryManager>().win());
    EXPECT_TRUE(rules.get<VictoryManager>().lockActions());
}

TEST(Victory, CannotBeHealedAwayFromWhoeverGivesUp) {
    test::Rules rules(test::gameContent(), test::slowScreen(0.3));
    const Piece castle = rules.match().getBuilding("2");
    // With the delay the castle has not fallen yet when the first healing comes; the second comes
    // after its fall. Neither may leave it with any health.
    rules.send(ActionEvent::DO, std::make_shared<SurrenderAction>("ben"));
    // Cards that are still under way heal it before it has fallen, and after.
    rules.get<ChangeHealth>().execute(castle, 2);
    rules.settle();
    rules.get<ChangeHealth>().execute(castle, 2);
    EXPECT_EQ(castle->health(), 0);
    EXPECT_EQ(rules.victor(), "ann");
}

}  // namespace
}  // namespace quill

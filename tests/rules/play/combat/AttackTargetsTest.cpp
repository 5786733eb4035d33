/*
 * Checks whom a piece may strike and which tiles it threatens, without playing an attack. Small
 * tables name a situation; each row builds rules of its own, lays effects on the pieces and
 * compares the complete answer of AttackTargetStrategy, so an unexpected target fails as much as a
 * missing one. Used strikes, fog and the replay flag are written straight into the state before
 * the question is put, because the answer depends on them as well as on position.
 */
#include <gtest/gtest.h>

#include "rules/play/combat/AttackTargetStrategy.h"
#include "rules/play/combat/StrikeRules.h"
#include "rules/play/effects/CombatActionModel.h"
#include "rules/state/match/Match.h"
#include "tests/support/DrawnBoard.h"
#include "tests/support/Effects.h"

namespace quill {
namespace {

// The rows pair a strike from where the actor stands with one after a move. The squire reaches one
// column at once and three with a move: 17 is in, 18 is out. The same "block 1" stops a strike
// from the left, with the target at 15, but not one from the right, at 13.
TEST(AttackTargets, AreWhomThePieceReachesAndMayStrike) {
    const struct {
        const char* name;
        const char* actor;
        const char* actorEffects;
        std::int32_t x;  // of the target; the actor stands at 14
        const char* targetEffects;
        bool canAttack;
        bool canMoveAndAttack;
    } rows[] = {
        {"beside it", "squire", "", 15, "", true, true},
        {"after a move", "squire", "", 17, "", false, true},
        {"too far", "squire", "", 18, "", false, false},
        {"in range", "archer", "", 17, "", true, true},
        {"without an attack", "squire", "damage -1", 15, "", false, false},
        {"immune", "squire", "", 15, "immunity 1", false, false},
        {"blocked on the side that it faces", "squire", "", 15, "block 1", false, false},
        {"not blocked on the other side", "squire", "", 13, "block 1", true, true},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        test::Rules rules;
        const Piece actor = rules.unit(row.actor, "ann", 14, 12);
        const Piece target = rules.unit("squire", "ben", row.x, 12);
        test::lay(actor, row.actorEffects);
        test::lay(target, row.targetEffects);
        const auto& attacks = rules.get<AttackTargetStrategy>();
        EXPECT_EQ(attacks.all(actor), row.canAttack ? Pieces{target} : Pieces{});
        EXPECT_EQ(attacks.all(actor, true), row.canMoveAndAttack ? Pieces{target} : Pieces{});
        // Compared with canAttack and not canMoveAndAttack: a target that needs a move first, as
        // at 17, doesn't count here.
        EXPECT_EQ(rules.get<HasTargetsStrategy>().hasTargets(actor), row.canAttack);
    }
}

TEST(AttackTargets, AreSeenByThePlayer) {
    test::Rules rules;
    const Piece actor = rules.unit("archer", "ann", 15, 12);
    const Piece near = rules.unit("squire", "ben", 16, 12);
    const Piece far = rules.unit("squire", "ben", 17, 12);
    // Both would be within the archer's reach, which covers three columns in the test above, so
    // only the fog can empty the list.
    for (const Piece& hidden : {near, far}) rules.give(hidden, "fog");
    const auto& attacks = rules.get<AttackTargetStrategy>();
    EXPECT_EQ(attacks.all(actor), Pieces());
    // Set after the strategy was fetched and asked once, so the answer has to follow the flag at
    // the time of the call.
    rules.match().current()->isReplay = true;
    EXPECT_EQ(attacks.all(actor), Pieces{near}) << "who watches a replay sees both";
}

TEST(AttackTargets, AreNotStruckAgainByTheLastActionOfSome) {
    const struct {
        const char* name;
        const char* effects;
        // How many strikes on the target are on record before the question is asked. With one
        // used, "attack_count 2" still leaves the target open under forbidPrevTargets, while
        // "attack_count 1" closes it.
        std::int32_t used;
        bool again;
        bool castle;
    } rows[] = {
        {"plain", "attack_count 1", 1, true, true},
        {"an action before the last", "forbidPrevTargets 1 attack_count 2", 1, true, true},
        {"the last one", "forbidPrevTargets 1 attack_count 1", 1, false, true},
        {"rampage", "rampage 1", 1, false, false},
        {"no castles", "noAttackCastle 1", 0, true, false},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        // The rule is on for all rows, yet the castle drops out under rampage and stays in the
        // plain row, so it takes both the rule and the effect.
        test::Rules rules(test::gameContentWith(
            test::readObject(R"({"GameConfig": [{"noRampageOnCastle": 1}]})")));
        const Piece actor = rules.unit("squire", "ann", 19, 12);
        const Piece target = rules.unit("squire", "ben", 18, 12);
        const Piece castle = rules.match().getExistingCombatObject("2");
        test::lay(actor, row.effects);
        // Strikes are only recorded, not played, so the target keeps its health and its place and
        // can't be missing for another reason.
        for (std::int32_t i = 0; i < row.used; ++i) {
            rules.get<CombatActionModel>().usedAttack(actor->id(), target->id());
        }
        // The order counts in the comparison: the unit comes before the castle.
        Pieces expected;
        if (row.again) expected.push_back(target);
        if (row.castle) expected.push_back(castle);
        EXPECT_EQ(rules.get<AttackTargetStrategy>().all(actor), expected);
    }
}

// In the first row the tiles form a diamond of three steps, two to move and one to strike, and the
// enemy beside the path takes none away. With horizontalMove the unit moves along its row alone,
// so the strike adds one tile at each end and one row above and below. Without damage nothing is
// marked, and the drawing keeps its "@".
TEST(AttackTargets, ThreatenTheTilesOfTheNextTurn) {
    const struct {
        const char* effects;
        const char* board;
        const char* tiles;
    } rows[] = {
        {"", R"(
.........
..e......
...@.....
.........
.........)",
         R"(
..***....
.*****...
*******..
.*****...
..***....)"},
        {"horizontalMove 1", R"(
.........
.........
...@.....
.........
.........)",
         R"(
.........
.*****...
*******..
.*****...
.........)"},
        {"damage -1", R"(
.........
.........
...@.....
.........
.........)",
         R"(
.........
.........
...@.....
.........
.........)"},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.effects);
        test::Rules rules;
        const Piece unit = test::place(rules, row.board, "squire");
        test::lay(unit, row.effects);
        const auto tiles = rules.get<AttackTargetStrategy>().moveAttackTiles(unit);
        const auto isThreatened = [&](auto x, auto y) { return tiles.getFast(x, y); };
        EXPECT_EQ(test::mark(row.board, isThreatened), row.tiles);
    }
}

}  // namespace
}  // namespace quill

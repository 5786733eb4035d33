/*
 * Checks where a unit may go, by which way, and what a player can tell about it. Boards are drawn
 * as text: the test places the pieces from the drawing, asks the pathing for the reachable tiles,
 * marks them with stars and compares the whole picture. Other tests ask about single tiles and
 * about hidden pieces, where the true answer and the one that a player sees can differ.
 */
#include <gtest/gtest.h>

#include "rules/play/effects/StealthDisplayStrategy.h"
#include "rules/play/movement/Pathing.h"
#include "rules/play/targets/ValidPositionStrategy.h"
#include "tests/support/DrawnBoard.h"
#include "tests/support/Effects.h"

namespace quill {
namespace {

/// Boards whose outer columns no enemy may enter, which the rules allow.
json::object closedBoards() {
    json::object content = test::gameContent();
    for (json::value& map : content["Map"].as_array()) {
        // Two corners joined by a bar name the closed area, here the full height of column 12 for
        // one side and column 20 for the other.
        map.as_object()["side1_forbid_enemy"] = "12,10|12,14";
        map.as_object()["side2_forbid_enemy"] = "20,10|20,14";
    }
    return content;
}

TEST(Pathing, FindsTheTilesAtWhichAUnitMayEndItsMove) {
    const struct {
        const char* name;
        const char* unit;
        const char* effect;
        const char* board;
        const char* reached;
    } rows[] = {
        {"friends are passed, enemies aren't", "lancer", "", R"(
.........
...e.....
.eo@o....
...e.....
.........)",
         R"(
..*.*....
.**e**...
.eo@o**..
.**e**...
..*.*....)"},
        {"a flying unit passes all but flying enemies", "griffon", "", R"(
..f......
..ef.....
...@e....
...e.....
.........)",
         R"(
..f.*....
.*ef**...
.**@e**..
.**e**...
..***....)"},
        {"hidden enemies count for nothing", "squire", "", R"(
.........
...e.....
..e@h....
...e.....
.........)",
         R"(
.........
...e*....
..e@**...
...e*....
.........)"},
        {"the other side's last column is closed", "lancer", "", R"(
.........
.........
......@..
.........
.........)",
         R"(
.....***.
....****.
...***@*.
....****.
.....***.)"},
        {"some stay in their row", "squire", "horizontalMove 1", R"(
.........
.........
...@.....
.........
.........)",
         R"(
.........
.........
.**@**...
.........
.........)"},
        {"who is slowed to nothing would take one step", "squire", "movement -2", R"(
.........
.........
...@.....
.........
.........)",
         R"(
.........
...*.....
..*@*....
...*.....
.........)"},
    };
    // Each row gets rules of its own, so no piece or effect is left over from the row before.
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        test::Rules rules(closedBoards());
        const Piece unit = test::place(rules, row.board, row.unit);
        // The effect must be laid before the map is asked for, as it changes the result: -2 takes
        // the squire's whole movement of two, and the map still offers one step.
        test::lay(unit, row.effect);
        const auto map = rules.get<Pathing>().getValidMovement(unit);
        const auto isReached = [&](auto x, auto y) { return map.isReachable(x, y); };
        EXPECT_EQ(test::mark(row.board, isReached), row.reached);
    }
}

TEST(Pathing, TakesTheSameOfSeveralShortestWalksOnEveryClient) {
    test::Rules rules;
    const Piece unit = rules.unit("lancer", "ann", 14, 12);
    const auto map = rules.get<Pathing>().getValidMovement(unit);
    // Both walks could also start with the vertical step. The sideways one comes first, and
    // clients have to agree on this because the tiles passed can matter. A path leaves out the
    // starting tile and includes the last.
    EXPECT_EQ(map.getPath(15, 13), (TileList{{15, 12}, {15, 13}}));
    EXPECT_EQ(map.getPath(13, 10), (TileList{{13, 12}, {13, 11}, {13, 10}}));
    EXPECT_EQ(map.getPath(14, 12), TileList()) << "it stands there";
    EXPECT_EQ(map.getPath(19, 12), TileList()) << "too far";
}

TEST(ValidPosition, KnowsWhatAPlayerMayEnter) {
    test::Rules rules(closedBoards());
    rules.give(rules.unit("squire", "ben", 15, 12), "fog");
    rules.unit("squire", "ben", 16, 12);
    // The two answers differ only for Ann at 15,12: the fogged squire blocks her, but she mustn't
    // learn it. Ben knows his own piece, so for him the tile is taken either way. "npc" belongs to
    // neither side and is kept out of both closed columns, and column 21 is off the board.
    const struct {
        Tile tile;
        const char* owner;
        bool valid;
        bool appearsValid;
    } rows[] = {
        {{14, 12}, "ann", true, true},   {{15, 12}, "ann", false, true},  // a hidden enemy
        {{15, 12}, "ben", false, false}, {{16, 12}, "ann", false, false},
        {{20, 10}, "ann", false, false},  // the zone of the other side
        {{20, 10}, "ben", true, true},   {{20, 10}, "npc", false, false},
        {{12, 10}, "npc", false, false}, {{21, 12}, "ben", false, false},
    };
    const auto& positions = rules.get<ValidPositionStrategy>();
    for (const auto& [tile, owner, valid, appearsValid] : rows) {
        SCOPED_TRACE(testing::Message() << owner << " at " << tile.x << "," << tile.y);
        EXPECT_EQ(positions.isValid(tile.x, tile.y, owner), valid);
        EXPECT_EQ(positions.isAppearsValidIgnoringStealth(tile.x, tile.y, owner), appearsValid);
    }
}

TEST(Stealth, HidesAPieceFromItsOpponentAlone) {
    test::Rules rules;
    const Piece unit = rules.unit("squire", "ben", 15, 12);
    const auto& stealth = rules.get<StealthDisplayStrategy>();
    EXPECT_FALSE(stealth.isHiddenUnit(unit));
    rules.give(unit, "fog");
    EXPECT_TRUE(stealth.isHiddenUnit(unit));
    // The hint names the owner whose hidden pieces are shown for now; the fog itself stays on the
    // unit.
    rules.get<StealthHint>().owner = "ben";
    EXPECT_FALSE(stealth.isHiddenUnit(unit)) << "it is shown for a moment";
    // Cleared first, or the last check would pass because of the hint and not because Ben now sits
    // at this client.
    rules.get<StealthHint>().owner.clear();
    rules.sit("ben");
    EXPECT_FALSE(stealth.isHiddenUnit(unit));
}

}  // namespace
}  // namespace quill

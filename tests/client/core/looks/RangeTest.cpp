/*
 * Checks the geometry of combat: how distances are measured, who can reach whom, when a shield
 * blocks, and which way pieces face. The tests put units and buildings from one shared set of
 * tables on the board and ask the strategies about them. A facing of -1 means left and 1 means
 * right.
 */
#include <gtest/gtest.h>

#include "client/core/looks/ObjectFacingStrategy.h"
#include "client/core/looks/ObjectSpriteRepository.h"
#include "rules/play/combat/AttackRangeStrategy.h"
#include "rules/play/combat/HealTargetStrategy.h"
#include "rules/play/show/FacingUpdate.h"
#include "rules/play/show/FigureMotion.h"
#include "rules/state/pieces/RangeStrategy.h"
#include "tests/support/Match.h"

namespace quill {
namespace {

// The bow reaches from 2 to 3 steps. The shield and the wall can block, and the castle serves as
// the main base that a match starts with.
constexpr const char* TABLES = R"({
    "Unit": [{"name": "bow", "health": 1, "max_range": 3, "min_range": 2, "movement": 2},
             {"name": "shield", "health": 1, "max_range": 1, "block": 1}],
    "Building": [{"name": "castle", "health": 9, "main_base": 1}, {"name": "wall", "block": 1}]})";

TEST(RangeStrategy, MeasuresStepsAndSquares) {
    // Range adds both axes, so one column and one row apart makes 1 + 1 = 2. The area distance
    // takes the larger axis: 1 for the same tiles, and 3 for tiles that are 3 columns and 1 row
    // apart.
    EXPECT_EQ(RangeStrategy::getRangeDistanceByPoints({14, 12}, {15, 11}), 2);
    EXPECT_EQ(RangeStrategy::getAoeDistanceByPoints({14, 12}, {15, 11}), 1);
    EXPECT_EQ(RangeStrategy::getAoeDistanceByPoints({12, 12}, {15, 11}), 3);
}

TEST(AttackRangeStrategy, ReachesBetweenItsRanges) {
    const struct {
        int x, y;
        // Seen from (14, 12) the targets are 1, 2, 3 and 4 steps away. The first is under the
        // bow's minimum of 2 and the last over its maximum of 3. Healing ignores the bow's
        // minimum, so it also reaches the neighbour.
        bool far, close, heals;
    } rows[] = {{15, 12, false, true, true},
                {15, 13, false, false, true},
                {17, 12, false, false, true},
                {18, 12, true, false, false}};
    for (const auto& row : rows) {
        SCOPED_TRACE(row.x);
        // A new client for each row keeps the pieces of earlier rows off the board.
        test::MatchClient client(TABLES);
        const auto& attacks = client.get<AttackRangeStrategy>();
        const Piece bow = client.unit("bow", "ann", 14, 12);
        const Piece target = client.unit("shield", "ben", row.x, row.y);
        EXPECT_EQ(attacks.tooFarAway(bow, target), row.far);
        EXPECT_EQ(attacks.tooClose(bow, target), row.close);
        EXPECT_EQ(attacks.inRange(bow, target), !row.far && !row.close);
        EXPECT_EQ(client.get<HealRangeStrategy>().inRange(bow, target), row.heals);
        // With 4 as the third argument none of the four distances is in range, not even the target
        // that is exactly 4 steps away.
        EXPECT_FALSE(client.get<HealRangeStrategy>().inRange(bow, target, 4));
    }
}

TEST(AttackRangeStrategy, IsBlockedOnTheSideThatTheTargetFaces) {
    test::MatchClient client(TABLES);
    const auto& attacks = client.get<AttackRangeStrategy>();
    const Piece bow = client.unit("bow", "ann", 14, 12);
    const Piece shield = client.unit("shield", "ben", 17, 12);
    const struct {
        Tile from;
        // Only the column decides the side. From (12, 14) the shield at (17, 12) blocks when it
        // faces left, although the bow is 7 steps away and could not reach it. From the shield's
        // own column nothing is blocked, whichever way it faces.
        bool left, right;  // where the target faces
    } rows[] = {{{16, 12}, true, false},
                {{12, 14}, true, false},
                {{17, 11}, false, false},
                {{18, 12}, false, true},
                {{20, 14}, false, true}};
    for (const auto& row : rows) {
        bow->setTile(row.from);
        shield->setFacing(-1);
        EXPECT_EQ(attacks.isBlocked(bow, shield), row.left);
        shield->setFacing(1);
        EXPECT_EQ(attacks.isBlocked(bow, shield), row.right);
    }
    EXPECT_FALSE(attacks.isBlocked(shield, bow));
    const Piece wall = client.building("wall", "ben", 13, 10);
    // The bow still stands on the last tile of the table, (20, 14), when the wall is asked about.
    EXPECT_TRUE(attacks.isBlocked(bow, wall));
}

// Writes down the id of each piece whose figure is told to turn, with a space after each.
struct Figures : FigureMotion {
    void turn(const Piece& piece) override { turned += piece->id() + " "; }
    std::string turned;
};

TEST(SetFacingFromAttack, TurnsTheUnitAndItsFigure) {
    test::MatchClient client(TABLES);
    Figures figures;
    // Has to be mapped before SetFacingFromAttack is requested, so that the strategy is built with
    // this recorder.
    client.injector.mapInstance<FigureMotion>(figures);
    const auto& turn = client.get<SetFacingFromAttack>();
    const Piece bow = client.unit("bow", "ann", 14, 12);
    const Piece castle = client.match().getBuildings()[0];
    turn.execute(bow, castle);
    EXPECT_EQ(bow->facing(), -1);
    turn.execute(bow, client.unit("bow", "ben", 14, 10));
    EXPECT_EQ(bow->facing(), -1) << "in its own column it stays as it is";
    // A building as the attacker turns no figure. The two entries below both come from the bow:
    // its figure is told to turn even when its facing stays the same.
    turn.execute(castle, bow);
    EXPECT_EQ(figures.turned, "101 101 ");
}

TEST(ObjectFacingStrategy, SeesTheBoardFromThePlayersEnd) {
    const struct {
        const char* player;
        const char* owner;
        // Players see their own pieces facing right and their opponent's facing left. Neutral
        // units face left for Ann and right for Ben, while neutral buildings face right for both.
        // A flip entry reverses the sign of a unit in each row.
        int plain, flipped, building;
    } rows[] = {{"ann", "ann", 1, -1, 1},  {"ann", "ben", -1, 1, -1}, {"ann", "npc", -1, 1, 1},
                {"ben", "ann", -1, 1, -1}, {"ben", "ben", 1, -1, 1},  {"ben", "npc", 1, -1, 1}};
    for (const auto& row : rows) {
        SCOPED_TRACE(std::string(row.player) + " sees a piece of " + row.owner);
        test::MatchClient client(TABLES, row.player);
        client.get<ObjectSpriteRepository>().load(
            *platform::parseXml(R"(<List><Object name="shield" flip="1"/></List>)"));
        const auto& facing = client.get<ObjectFacingStrategy>();
        EXPECT_EQ(facing.get(client.unit("bow", row.owner, 14, 12)), row.plain);
        EXPECT_EQ(facing.get(client.unit("shield", row.owner, 14, 12)), row.flipped);
        EXPECT_EQ(facing.get(client.building("wall", row.owner, 14, 12)), row.building);
    }
}

}  // namespace
}  // namespace quill

/*
 * Checks what a chosen piece offers its player: whom it can reach, which tiles it may strike, from
 * where it would attack and whether it is still free to act. The tests put pieces on a drawn
 * board, write the choice straight into the shared PlayerChoice and then ask the strategies for
 * their verdict. All objects of one test::Rules come from the same injector, so a deed recorded in
 * one of them changes the answers of the others. The tests that run through a table build a new
 * test::Rules for each row, so that no piece or queued action carries over.
 */
#include <gtest/gtest.h>

#include "client/core/controls/InstanceCanActStrategy.h"
#include "client/core/controls/TargetReticuleStrategy.h"
#include "client/core/settings/UserSettings.h"
#include "rules/play/effects/CombatActionModel.h"
#include "rules/play/movement/MovementPathingCache.h"
#include "rules/play/movement/Pathing.h"
#include "rules/play/orders/CreateCombinedMoveAndAttack.h"
#include "rules/play/orders/GameActionAuthorizer.h"
#include "rules/play/show/GameDisplayEvent.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/actions/PlaybackStateModel.h"
#include "rules/state/actions/PlayerChoice.h"
#include "rules/state/actions/TurnActions.h"
#include "rules/state/match/ActionQueue.h"
#include "tests/support/DrawnBoard.h"
#include "tests/support/Effects.h"

namespace quill {
// A declaration is enough, because the test only fetches this class from the injector and calls
// nothing on it.
class PlayerActionFeedback;
}  // namespace quill

namespace quill {
namespace {

class Choice : public testing::Test {
protected:
    // The valid movement is worked out at this moment and stored beside its piece. Place the other
    // pieces before calling this, or they are not considered in it.
    void choose(const Piece& piece) {
        rules.get<PlayerChoice>().selected = piece;
        rules.get<MovementPathingCache>() = {piece, rules.get<Pathing>().getValidMovement(piece)};
    }
    Pieces targets() { return rules.get<TargetReticuleStrategy>().getDisplayTargets(); }

    test::Rules rules;
};

TEST_F(Choice, ReachesWhomAPieceCanGoToAndThenOnlyWhomItStandsBeside) {
    // Counted in steps along rows and columns, the first squire is 4 + 1 = 5 away, the second 2 +
    // 1 = 3 and the last 5 + 2 = 7. With its move still to come the archer reaches five steps, but
    // not seven.
    const Piece archer = rules.unit("archer", "ann", 14, 12);
    const Piece far = rules.unit("squire", "ben", 18, 11);
    const Piece near = rules.unit("squire", "ben", 16, 13);
    rules.unit("squire", "ben", 19, 14);
    choose(archer);
    EXPECT_EQ(targets(), (Pieces{far, near}));
    const auto tiles = [&](auto x, auto y) {
        return rules.get<TargetReticuleStrategy>().getTileDisplay().getFast(x, y);
    };
    EXPECT_FALSE(tiles(15, 12)) << "while it can move, nobody cares for its range";

    rules.get<CombatActionModel>().usedMove(archer->id());
    EXPECT_EQ(targets(), Pieces{near});
    // The drawing covers x 12 to 20 and y 10 to 14, so the gap in its middle row is the archer on
    // 14,12. Every mark lies within three steps of it. The near squire on 16,13 is the last mark
    // of the fourth row, while the far one on 18,11 is outside.
    constexpr const char* BOARD = R"(
.........
.........
.........
.........
.........)";
    EXPECT_EQ(test::mark(BOARD, tiles), R"(
.***.....
*****....
**.***...
*****....
.***.....)");

    rules.get<CombatActionModel>().usedAttack(archer->id(), near->id());
    EXPECT_EQ(targets(), Pieces());
}

TEST_F(Choice, IsMarkedUntilTheNextOne) {
    // Fetched before anything is sent, so that it is there to hear SHOW_TARGETS.
    rules.get<PlayerActionFeedback>();
    const Piece squire = rules.unit("squire", "ann", 14, 12);
    const Piece enemy = rules.unit("squire", "ben", 15, 12);
    // Counts the reticules shown minus those hidden. Two requests in a row must leave 1, not 2. It
    // is declared before the lifetime and so outlives the listeners that change it.
    int marks = 0;
    const platform::Lifetime life;
    auto& bus = rules.get<FastEventBus>();
    bus.listen(GameDisplayEvent::SHOW_RETICULE, life, [&] { ++marks; });
    bus.listen(GameDisplayEvent::HIDE_RETICULE, life, [&] { --marks; });
    choose(squire);
    rules.send(PlayerGameControlsEvent::SHOW_TARGETS);
    rules.send(PlayerGameControlsEvent::SHOW_TARGETS);
    EXPECT_EQ(marks, 1);
    rules.get<PlayerChoice>().dragged = enemy;
    rules.send(PlayerGameControlsEvent::SHOW_TARGETS);
    EXPECT_EQ(marks, 0) << "nobody orders the enemy's pieces about";
}

TEST_F(Choice, FindsTheTileFromWhichToAttack) {
    // A squire walks two steps and strikes the tile beside it. From 14,12 it gets to 16,12 and
    // hits 17,12, but a target on 18,12 stays out of reach. Of the three dragged tiles in the
    // fourth row, 17,13 and 17,11 are three steps away, which leaves 16,12.
    const struct {
        const char* name;
        Tile actor;
        Tile target;
        const char* targetEffects;
        TileList dragTiles;
        Tile from;
    } rows[] = {
        {"from the actor's side", {14, 12}, {17, 12}, "", {}, {16, 12}},
        {"from the other side", {18, 12}, {15, 12}, "", {}, {16, 12}},
        {"in its column", {15, 10}, {15, 13}, "", {}, {15, 12}},
        {"where the player has shown",
         {15, 12},
         {17, 12},
         "",
         {{17, 13}, {16, 12}, {17, 11}},
         {16, 12}},
        {"past a shield", {16, 13}, {16, 11}, "block 1", {{15, 11}}, {16, 12}},
        {"nowhere", {14, 12}, {18, 12}, "", {}, {}},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        test::Rules match;
        const Piece actor = match.unit("squire", "ann", row.actor.x, row.actor.y);
        const Piece target = match.unit("squire", "ben", row.target.x, row.target.y);
        test::lay(target, row.targetEffects);
        match.get<PlayerChoice>().dragTiles = row.dragTiles;
        const auto action = match.get<CreateCombinedMoveAndAttack>().getAction(
            actor, match.get<Pathing>().getValidMovement(actor), target);
        // Without an action the default tile is compared, which is what the empty braces of the
        // last row stand for.
        EXPECT_EQ(action ? *action->getDestination() : Tile(), row.from);
    }
}

TEST_F(Choice, IsFreeOnlyInThePlayersOwnTurn) {
    // The first four rows limit one ability at most, and the unit stays selectable as long as the
    // other is left. The last four take away everything at once, whatever the unit itself has
    // done.
    const struct {
        const char* name;
        // Gets the row's own match. The parameter named rules hides the fixture's member, which
        // these rows do not touch.
        std::function<void(test::Rules&, const Piece&)> prepare;
        bool canMove;
        bool canAct;
        bool isSelectable;
    } rows[] = {
        {"rested", [](test::Rules&, const Piece&) {}, true, true, true},
        {"moved",
         [](test::Rules& rules, const Piece& unit) {
             rules.get<CombatActionModel>().usedMove(unit->id());
         },
         false, true, true},
        {"slowed to nothing",
         [](test::Rules&, const Piece& unit) { test::lay(unit, "movement -2"); }, false, true,
         true},
        {"without an attack", [](test::Rules&, const Piece& unit) { test::lay(unit, "damage -1"); },
         true, false, true},
        {"its move waits",
         [](test::Rules& rules, const Piece& unit) {
             // The move is merely put into the queue and the unit still stands on 14,12, yet it
             // can no longer be given another order.
             rules.get<ActionQueue>().add(
                 std::make_shared<MovementAction>("ann", unit->id(), TileList{{15, 12}}));
         },
         false, false, false},
        {"the turn ends",
         [](test::Rules& rules, const Piece&) {
             rules.get<ActionQueue>().add(std::make_shared<EndTurnAction>());
         },
         false, false, false},
        {"the turn's steps are played",
         [](test::Rules& rules, const Piece&) { rules.get<PlaybackStateModel>().setPlaying(true); },
         false, false, false},
        {"the opponent's turn",
         [](test::Rules& rules, const Piece&) { rules.match().setCurrentTurn("ben"); }, false,
         false, false},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        test::Rules match;
        const Piece unit = match.unit("squire", "ann", 14, 12);
        row.prepare(match, unit);
        const auto& authorizer = match.get<GameActionAuthorizer>();
        EXPECT_EQ(authorizer.canMove(unit), row.canMove);
        EXPECT_EQ(authorizer.canUseAction(unit), row.canAct);
        EXPECT_EQ(authorizer.selectable(unit), row.isSelectable);
    }
}

TEST_F(Choice, HasNothingLeftWhereThereIsNoWayOut) {
    rules.get<Injector>().mapInstance(std::make_shared<UserSettings>());
    const auto& left = rules.get<InstanceCanActStrategy>();
    const Piece caught = rules.unit("squire", "ann", 15, 14);
    EXPECT_TRUE(left.canAct(caught));
    test::lay(caught, "movement -2");
    EXPECT_FALSE(left.canAct(caught)) << "held by brambles";

    // Slowed by one, the squire has a single step left. It stands in the top row, so its only
    // neighbours are 12,10, 14,10 and 13,11. Friends take the first two, and the third decides:
    // free it is a way out, with a friend on it there is none, and with an enemy on it there is a
    // target.
    const Piece slow = rules.unit("squire", "ann", 13, 10);
    test::lay(slow, "movement -1");
    for (const Tile tile : {Tile{12, 10}, {14, 10}}) rules.unit("squire", "ann", tile.x, tile.y);
    EXPECT_TRUE(left.canAct(slow));
    const Piece last = rules.unit("squire", "ann", 13, 11);
    EXPECT_FALSE(left.canAct(slow)) << "hemmed in by friends";
    rules.match().deleteObject(last);
    rules.unit("squire", "ben", 13, 11);
    EXPECT_TRUE(left.canAct(slow)) << "there is somebody to attack";
}

}  // namespace
}  // namespace quill

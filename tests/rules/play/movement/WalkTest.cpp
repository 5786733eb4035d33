/*
 * Sends walks through the rules and watches them step by step. A recording figure replaces the
 * screen: it notes each step and calls back when the tweener has passed the step's time, so a test
 * can stop in the middle with advance or run to the end with settle. The checks cover the unit's
 * tile, the index of occupied tiles, and whether the action ended once, was skipped or never
 * ended. The same walk is also cut short by enemies, spells, a cancel and a new match.
 */
#include <gtest/gtest.h>

#include "rules/play/effects/CombatActionModel.h"
#include "rules/play/movement/UnitMovement.h"
#include "rules/play/show/FigureMotion.h"
#include "rules/play/show/GameDisplayEvent.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/match/MapObjectIndex.h"
#include "tests/support/Effects.h"
#include "tests/support/Ends.h"
#include "tests/support/Rules.h"

namespace quill {
namespace {

/// Writes down what is shown, and lets each step take its time.
struct Figures : FigureMotion {
    explicit Figures(Injector& match) : tweener(match.get<platform::Tweener>()) {}

    bool hasFigure(const Piece&) const override { return true; }
    void step(const Piece&, Tile to, double seconds, Done done) override {
        steps.push_back(to);
        total += seconds;
        // A step without duration is finished on the spot, so it needs no tweener to go on.
        if (seconds == 0) return done();
        tweener.after(seconds, life, std::move(done));
    }

    platform::Tweener& tweener;
    TileList steps;
    double total = 0;
    platform::Lifetime life;
};

// "slip" pushes whom it is cast at.
constexpr const char* SLIP = R"({
    "Spell": [{"name": "slip", "target_type": "unit", "component": ["slip"]}],
    "SpellComponent": [{"name": "slip", "handler": "KnockbackSpell", "area": "1",
                        "v2TargetOptions": "friendly,units", "value": ["1"]}]})";

class Walk : public testing::Test {
protected:
    // Returns without settling, so the caller can look at the board while the walk is still under
    // way.
    Action move(const Piece& unit, TileList path) {
        const auto action = std::make_shared<MovementAction>(unit->owner(), unit->id(), path);
        rules.send(ActionEvent::DO, action);
        return action;
    }

    // Must stay declared before rules: the function given to rules fills this pointer while rules
    // is being built, and members are initialized in order of declaration. For the same reason
    // ends comes after the rules it refers to.
    std::shared_ptr<Figures> figures;
    test::Rules rules{test::gameContentWith(test::readObject(SLIP)), [this](Injector& match) {
                          figures = std::make_shared<Figures>(match);
                          match.mapInstance<FigureMotion>(figures);
                      }};
    const test::Ends ends{rules};
};

TEST_F(Walk, TakesTheSameTimeHoweverFarAUnitCanGo) {
    const Piece squire = rules.unit("squire", "ann", 14, 12);
    const Piece lancer = rules.unit("lancer", "ann", 14, 11);
    // A path may begin with the unit's own tile; the two tiles after it are the squire's whole
    // movement.
    move(squire, {{14, 12}, {15, 12}, {16, 12}});
    // Checked before settle: the index gives the destination to the unit as soon as the walk
    // starts, so nobody else can take it meanwhile.
    EXPECT_EQ(rules.get<MapObjectIndex>().getOccupant(16, 12), squire) << "its place is taken now";
    rules.settle();
    EXPECT_EQ(squire->tile(), (Tile{16, 12}));
    EXPECT_NEAR(figures->total, 0.6, 1e-9);
    move(lancer, {{15, 11}, {16, 11}, {17, 11}});
    rules.settle();
    // The total runs on: 0.6 s for the squire's two tiles and another 0.6 s for the lancer's
    // three.
    EXPECT_NEAR(figures->total, 1.2, 1e-9);
    // A walk counts as one move, however many tiles it has.
    EXPECT_EQ(rules.get<CombatActionModel>().getMovedCount(lancer->id()), 1);
}

TEST_F(Walk, RefusesWhatNoUnitCanDo) {
    const Piece unit = rules.unit("squire", "ann", 14, 14);
    const Piece dead = rules.unit("squire", "ann", 14, 10);
    dead->setHealth(0);
    // The squire can go two tiles, so three are too far. The walk past the edge ends on a tile
    // next to the unit, but 14,15 is off the board, so the tiles between count as well. The circle
    // repeats one free tile 46 times, which shows that length alone is reason enough to refuse.
    const struct {
        const char* name;
        std::string unit;
        TileList path;
    } rows[] = {
        {"nobody", "77", {{15, 14}}},
        {"the dead", dead->id(), {{15, 10}}},
        {"nowhere", unit->id(), {}},
        {"where it stands", unit->id(), {{14, 14}}},
        {"too far", unit->id(), {{15, 14}, {16, 14}, {17, 14}}},
        {"past the edge", unit->id(), {{14, 15}, {15, 15}, {15, 14}}},
        {"in endless circles", unit->id(), TileList(46, Tile{15, 14})},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        const Action action = std::make_shared<MovementAction>("ann", row.unit, row.path);
        rules.send(ActionEvent::DO, action);
        rules.settle();
        // The action just sent has to be the last one skipped, so an earlier refusal can't stand
        // in for it.
        EXPECT_EQ(ends.skipped.back(), action);
        EXPECT_EQ(unit->tile(), (Tile{14, 14}));
        EXPECT_EQ(rules.get<CombatActionModel>().getMovedCount(unit->id()), 0);
    }
}

TEST_F(Walk, StopsAtAHiddenEnemyAndRevealsBoth) {
    const Piece unit = rules.unit("lancer", "ann", 14, 12);
    rules.unit("squire", "ann", 15, 12);
    const Piece enemy = rules.unit("squire", "ben", 16, 12);
    for (const Piece& hidden : {unit, enemy}) rules.give(hidden, "fog");
    bool wasInterrupted = false;
    const platform::Lifetime life;
    rules.get<FastEventBus>().listen(
        GameDisplayEvent::MOVEMENT_COMPLETE, life,
        [&](const MovementEnd& end) { wasInterrupted = end.wasInterrupted; });

    const auto action = std::make_shared<MoveAndAttackAction>(
        "ann", unit->id(), TileList{{15, 12}, {16, 12}, {17, 12}}, enemy->id());
    rules.send(ActionEvent::DO, action);
    rules.settle();
    // The lancer gets as far as its friend's tile, finds the enemy on the next and can't stay
    // where the friend stands, so it returns to the last free tile, 14,12.
    EXPECT_EQ(figures->steps, (TileList{{15, 12}, {14, 12}}))
        << "back from where its friend stands";
    EXPECT_EQ(unit->tile(), (Tile{14, 12}));
    EXPECT_EQ(rules.get<MapObjectIndex>().getOccupant(14, 12), unit);
    EXPECT_FALSE(unit->hasEffectByName("fog"));
    EXPECT_FALSE(enemy->hasEffectByName("fog"));
    EXPECT_TRUE(wasInterrupted);
    EXPECT_EQ(enemy->health(), 3) << "it doesn't attack any more";
    // The attack is dropped, yet the action still ends, and only once.
    EXPECT_EQ(ends.of(action), 1);
}

TEST_F(Walk, CastsOnEachTileThatItEnters) {
    const Piece unit = rules.unit("lancer", "ann", 14, 12);
    test::lay(unit, "onMovement horn");
    std::string casts;
    const platform::Lifetime life;
    rules.get<FastEventBus>().listen(ActionEvent::DO, life, [&](const Action& action) {
        // Notes where the unit is at the moment of each cast. The result starts with 15, so the
        // starting tile casts nothing and the unit is already on the new tile when the spell goes
        // off.
        if (action->type() == "useSpell") casts += std::to_string(unit->x()) + " ";
    });
    move(unit, {{15, 12}, {16, 12}, {17, 12}});
    rules.settle();
    EXPECT_EQ(casts, "15 16 17 ");
}

TEST_F(Walk, EndsWhereTheUnitIsThrownOffItsWay) {
    const Piece unit = rules.unit("lancer", "ann", 14, 12);
    test::lay(unit, "onMovement slip");
    move(unit, {{15, 12}, {15, 13}, {15, 14}});
    rules.settle();
    // The first step to 15,12 casts slip, which pushes the unit one tile on to 16,12. The rest of
    // the path no longer fits and is dropped.
    EXPECT_EQ(unit->tile(), (Tile{16, 12}));
    EXPECT_EQ(rules.get<MapObjectIndex>().getOccupant(16, 12), unit);
    // The destination was taken when the walk began, so it has to be given back when the unit
    // never gets there.
    EXPECT_FALSE(rules.get<MapObjectIndex>().isOccupied(15, 14));
}

TEST_F(Walk, IsOverAtOnceWhenThePlaybackIsCancelled) {
    const Piece unit = rules.unit("lancer", "ann", 14, 12);
    const Action action = move(unit, {{15, 12}, {16, 12}, {17, 12}});
    // The three tiles take 0.6 s, so after 0.3 s the first step is done and the second is still
    // running.
    rules.tweener.advance(0.3);
    EXPECT_EQ(unit->tile(), (Tile{15, 12}));
    rules.send(ActionPlaybackEvent::CANCEL);
    // No settle in between: the cancel itself puts the unit at the end of its walk and ends the
    // action.
    EXPECT_EQ(unit->tile(), (Tile{17, 12}));
    EXPECT_EQ(ends.of(action), 1);
}

TEST_F(Walk, EndsWithItsMatch) {
    const Piece unit = rules.unit("lancer", "ann", 14, 12);
    const Action action = move(unit, {{15, 12}, {16, 12}, {17, 12}});
    rules.tweener.advance(0.3);
    rules.load(test::matchRecord(), test::matchState());
    // Gives a step left over from the old match the time to go on. The unit must stay at 15,12,
    // its action never ends, and the tracker forgets it.
    rules.settle();
    EXPECT_EQ(unit->tile(), (Tile{15, 12}));
    EXPECT_EQ(ends.of(action), 0);
    EXPECT_FALSE(rules.get<UnitMovingTracker>().isMoving(unit));
}

TEST_F(Walk, TurnsAUnitOnlySideways) {
    const Piece unit = rules.unit("lancer", "ann", 14, 12);
    // An assertion that stops the test, since the turns below mean nothing unless the unit starts
    // out facing right.
    ASSERT_EQ(unit->facing(), 1);
    move(unit, {{13, 12}});
    rules.settle();
    EXPECT_EQ(unit->facing(), -1);
    // A step straight down has no sideways part, so the unit keeps looking left.
    move(unit, {{13, 13}});
    rules.settle();
    EXPECT_EQ(unit->facing(), -1);
    // The tile is to the unit's left, and with the last argument true it turns its back on it, to
    // the right.
    rules.get<UnitMovement>().movementFacing(unit, {12, 13}, {}, true);
    EXPECT_EQ(unit->facing(), 1) << "away from there";
}

}  // namespace
}  // namespace quill

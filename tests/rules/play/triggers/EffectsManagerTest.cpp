/*
 * Tests how effects are laid on pieces, counted down by turns, spent and taken off, and how health
 * and armour follow a changed maximum. A small set of tables has one open place for the fixMaxHP
 * switch, so the same fixture runs under both settings. Tests put pieces on the board through
 * test::Rules, call the manager directly and read stacks, names or health back from the pieces.
 */
#include <gtest/gtest.h>

#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/state/cards/PlayerSpells.h"
#include "rules/state/match/SpellEvent.h"
#include "tests/support/Rules.h"

namespace quill {
namespace {

constexpr const char* TABLES = R"({
    "Unit": [{"name": "plain", "health": 5, "armorV2": 2},
             {"name": "leader", "health": 5, "bonus": ["health"], "bonusCondition": ["notSelf"]}],
    "Building": [{"name": "castle", "health": 25, "main_base": 1}, {"name": "hut", "health": 5}],
    "GameConfig": [{"fixMaxHP": %s, "buildingEffectsForbidden": "frost,ink"}],
    "Effect": [
        {"name": "health", "effect": ["max_health"], "value": ["2"], "duration": [9], "stack": [9]},
        {"name": "weak", "effect": ["max_health"], "value": ["-2"], "duration": [9], "stack": [9]},
        {"name": "bare", "effect": ["armorV2"], "value": ["-2"], "duration": [9], "stack": [9]},
        {"name": "bleed", "effect": ["dot"], "value": ["1"]},
        {"name": "ink", "effect": ["dot"], "value": ["1"]},
        {"name": "price", "effect": ["unitPrice"], "value": ["1"]},
        {"name": "brief", "effect": ["x"], "value": ["1"]},
        {"name": "freeze", "effect": ["x"], "value": ["1"], "duration": [9999],
         "expireTurnEndForTarget": 1},
        {"name": "cold", "effect": ["x"], "value": ["1"], "duration": [9],
         "expireTurnEndForTarget": 1},
        {"name": "hold", "effect": ["noUnfreeze"], "value": ["1"], "duration": [9]},
        {"name": "sharp", "effect": ["damage"], "value": ["1"], "charges": [2]},
        {"name": "resolve", "effect": ["resolve"], "value": ["1"], "stack": [5]}]})";

class EffectsManagerTest : public testing::Test {
protected:
    explicit EffectsManagerTest(const char* fixMaxHP = "1")
        : tables(std::string(TABLES).replace(std::string(TABLES).find("%s"), 2, fixMaxHP)) {}

    // Adds up every entry of that name, so it does not matter whether stacks share one entry, and
    // 0 means that the effect is absent.
    std::int32_t stacks(const Piece& piece, std::string_view name) {
        std::int32_t sum = 0;
        for (const PieceEffect& entry : piece->getRawEffects()) {
            if (entry->name == name) sum += entry->stack;
        }
        return sum;
    }
    /// Health and armour follow a change of what they can be at most.
    void change(const std::function<void()>& what) {
        // The state before has to be taken first, since endMaxHpSync works from it after the
        // change. What applyMaxHpSync returns is run here, so tests can read the new health at
        // once.
        const auto before = manager.beginMaxHpSync();
        what();
        rules.run(manager.applyMaxHpSync(manager.endMaxHpSync(before)));
    }

    // Members are built in this order: rules reads the text of tables, and manager refers into
    // rules.
    std::string tables;
    test::Rules rules{tables.c_str()};
    EffectsManager& manager = rules.get<EffectsManager>();
};

TEST_F(EffectsManagerTest, AddsAndRemovesWhatAPieceCanHave) {
    const Piece unit = rules.unit("plain", "ann", 14, 12);
    const Piece hut = rules.building("hut", "ann", 13, 12);
    const Piece castle = rules.state().getBuildings().front();
    const struct {
        const char* name;
        Piece piece;
        const char* effect;
        std::int32_t stack, expected;
    } rows[] = {
        {"no stack is one", unit, "resolve", 0, 1}, {"to what is there", unit, "resolve", 2, 3},
        {"an unknown effect", unit, "gone", 1, 0},  {"forbidden to buildings", hut, "ink", 1, 0},
        {"not to units", unit, "ink", 1, 1},        {"castles don't bleed", castle, "bleed", 1, 0},
        {"other buildings do", hut, "bleed", 1, 1},
    };
    // The rows build on each other: resolve goes from 0 to 1 when a stack of 0 is asked for, then
    // 1 + 2 = 3. Reordering them changes what is expected.
    for (const auto& row : rows) {
        manager.add(row.piece, row.effect, row.stack);
        EXPECT_EQ(stacks(row.piece, row.effect), row.expected) << row.name;
    }
    manager.add(nullptr, "resolve", 1);

    // The first call takes one stack, 3 to 2, and the second takes none, so the flag pays for a
    // single one.
    unit->consumeResolve = true;
    manager.checkResolve();
    manager.checkResolve();
    EXPECT_EQ(stacks(unit, "resolve"), 2) << "once for each rescue";
}

TEST_F(EffectsManagerTest, CountsTheTurnsDown) {
    const Piece mine = rules.unit("plain", "ann", 14, 12);
    const Piece theirs = rules.unit("plain", "ben", 15, 12);
    for (const Piece& piece : {mine, theirs}) {
        for (const char* effect : {"brief", "freeze", "cold"}) manager.add(piece, effect, 1);
    }
    const auto names = [](const Piece& piece) {
        std::string names;
        for (const std::string& name : piece->getAllEffects()) names += name + " ";
        return names;
    };
    // brief has no duration and leaves both pieces at once, cold leaves only Ben's, and freeze
    // with its 9999 stays on both.
    manager.decrement();
    EXPECT_EQ(names(mine), "freeze cold ") << "effects end with the turn of who suffers them";
    EXPECT_EQ(names(theirs), "freeze ") << "the longest ones last through the first end";

    // As long as Ann's holder lives, noUnfreeze keeps the freeze on Ben's unit. With its health at
    // 0, the next countdown lets go.
    const Piece holder = rules.unit("plain", "ann", 12, 10);
    manager.add(holder, "hold", 1);
    manager.decrement();
    EXPECT_EQ(names(theirs), "freeze ") << "held by a living unit";
    holder->setHealth(0);
    manager.decrement();
    EXPECT_EQ(names(theirs), "");
    EXPECT_EQ(names(mine), "freeze cold ");
}

TEST_F(EffectsManagerTest, EndsDiscountsOfOneTurn) {
    const HandCard card = rules.match().getSpells("ben").front();
    // One name begins with the other, so the clearing has to match the whole name.
    card->setMod("reduce_cost", 1);
    card->setMod("reduce_cost_perma", 1);
    manager.decrement();
    EXPECT_FALSE(card->hasMod("reduce_cost"));
    EXPECT_TRUE(card->hasMod("reduce_cost_perma"));
}

TEST_F(EffectsManagerTest, SpendsCharges) {
    const Piece unit = rules.unit("plain", "ann", 14, 12);
    manager.add(unit, "sharp", 1);
    manager.add(unit, "bleed", 1);
    // sharp comes with 2 charges: the first call leaves one, the second uses it up and the effect
    // goes, the third finds nothing to take.
    for (const std::int32_t left : {1, 0, 0}) {
        manager.removeForEffectStr(unit, "damage");
        manager.removeForEffectStr(unit, "dot");
        EXPECT_EQ(stacks(unit, "sharp"), left);
        EXPECT_EQ(stacks(unit, "bleed"), 1) << "has none to spend";
    }
}

TEST_F(EffectsManagerTest, MovesHealthAndArmourWithTheirMaximum) {
    const Piece unit = rules.unit("plain", "ann", 14, 12);
    unit->armor = 1;
    change([&] { manager.add(unit, "health", 1); });
    EXPECT_EQ(unit->health(), 7);
    change([&] { manager.add(unit, "bare", 1); });
    EXPECT_EQ(unit->armor, 0) << "there was less than was taken";
    // The flag covers one change only: health stays at 7 while the maximum falls to 5, and the
    // next loss of 2 counts again, 7 - 2 = 5.
    unit->suppressMaxHpSync = true;
    change([&] { manager.remove(unit, "health"); });
    EXPECT_EQ(unit->health(), 7) << "spared once";
    change([&] { manager.add(unit, "weak", 1); });
    EXPECT_EQ(unit->health(), 5);
}

TEST_F(EffectsManagerTest, LetsThoseDieWhoLivedByOthers) {
    const Piece leader = rules.unit("leader", "ann", 14, 12);
    const Piece follower = rules.unit("plain", "ann", 17, 10);
    const Piece enemy = rules.unit("plain", "ben", 18, 10);
    EXPECT_EQ(follower->health(), 7);
    // With 2 health, the leader dies of its loss of 2. Its bonus of 2 goes with it in the same
    // change and takes the follower to 0.
    for (const Piece& piece : {leader, follower, enemy}) piece->setHealth(2);
    change([&] { manager.add(leader, "weak", 1); });
    EXPECT_TRUE(leader->isDead());
    EXPECT_TRUE(follower->isDead());
    EXPECT_EQ(enemy->health(), 2);
}

// The same tables with fixMaxHP at 0, where a higher maximum gives no health and a lower one only
// cuts off what is above it.
class ClampedHealthTest : public EffectsManagerTest {
protected:
    ClampedHealthTest() : EffectsManagerTest("0") {}
};

TEST_F(ClampedHealthTest, KeepsHealthBelowItsMaximum) {
    const Piece unit = rules.unit("plain", "ann", 14, 12);
    change([&] { manager.add(unit, "health", 1); });
    EXPECT_EQ(unit->health(), 5);
    // Two stacks take 4, so the maximum is 5 + 2 - 4 = 3. The last argument leaves health alone
    // until constrainMaxHealth is called.
    manager.add(unit, "weak", 2, true);
    EXPECT_EQ(unit->health(), 5) << "the caller does it later";
    manager.constrainMaxHealth(unit);
    EXPECT_EQ(unit->health(), 3);
}

TEST_F(EffectsManagerTest, LaysThoseOfPlayersOnTheirCastle) {
    int updates = 0;
    platform::Lifetime life;
    rules.get<FastEventBus>().listen(SpellEvent::LIST_UPDATED, life, [&] { ++updates; });
    auto& players = rules.get<PlayerEffectsManager>();
    // Of the three calls only the first changes a price and sends the event: sharp acts on damage,
    // and nobody has no castle to carry an effect.
    players.add("ben", "price");
    players.add("ben", "sharp");
    players.add("nobody", "price");
    EXPECT_EQ(stacks(rules.match().getBuilding("2"), "price"), 1);
    EXPECT_EQ(updates, 1) << "cards cost something else";
}

}  // namespace
}  // namespace quill

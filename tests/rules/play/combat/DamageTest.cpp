/*
 * Checks the numbers behind a strike one stage at a time: the formula that turns a strike into
 * damage, the choice of damage for an attack or a strike back, and the way damage is taken from
 * armour points and health. The strategies are called directly and no attack action is sent, so a
 * wrong number points to its stage. Two plain units with 5 health and a strike of 3 serve
 * throughout, and effects laid on them make the cases.
 */
#include <gtest/gtest.h>

#include "rules/play/combat/AttackDamageStrategy.h"
#include "rules/play/combat/DealDamage.h"
#include "rules/play/combat/ModifyDamage.h"
#include "rules/state/actions/DamageGroup.h"
#include "rules/state/match/MapObjectIndex.h"
#include "tests/support/Effects.h"
#include "tests/support/Rules.h"

namespace quill {
namespace {

// A striker and a target without any attribute but these; effects add what a case needs.
constexpr const char* TABLES = R"({
    "Building": [{"name": "castle", "health": 25, "main_base": 1}],
    "Spell": [{"name": "cheap", "cost": 2}, {"name": "dear", "cost": 3}],
    "Unit": [{"name": "striker", "health": 5, "physical_damage": 3, "max_range": 1, "spell_display": "cheap"},
             {"name": "target", "health": 5, "physical_damage": 3, "max_range": 1, "spell_display": "dear"}]})";

// Multiplier and factors come first, then armour or resistance, then the bonus. So 5 physical
// times 2 times 1.5 is 15, less 2 armour is 13; armour taken earlier would give 12. Armour leaves
// at least 1, and the bonus of 2 is added to that, which makes 3 against "armor 9". A factor has
// no such floor: half of 1 is cut to 0.
TEST(Damage, FollowsTheFormula) {
    const struct {
        const char* name;
        // Parts that a row doesn't name stay at their defaults, and {} is a strike of nothing.
        // Such a strike gets no bonus, while one of 4 multiplied by 0 still does and ends at 1:
        // whether there is a strike is decided before the multiplier.
        ModifyDamage::Strike strike;
        int multi;
        const char* attacker;
        const char* target;
        int damage;
    } rows[] = {
        {"all parts", {.magic = 2, .physical = 3, .pure = 1}, 1, "", "", 6},
        {"nothing gets no bonus", {}, 1, "freezeDamageBonus 2", "freeze 1", 0},
        {"bonus against the frozen",
         {.physical = 3},
         1,
         "freezeDamageBonus 2",
         "armor 9 freeze 1",
         3},
        {"no bonus against others", {.physical = 3}, 1, "freezeDamageBonus 2", "", 3},
        {"immune to everything",
         {.physical = 3, .pure = 2},
         1,
         "freezeDamageBonus 2",
         "immunity 1 freeze 1",
         0},
        {"half an immunity is none", {.physical = 3}, 1, "", "immunity 0.5", 3},
        {"a factor may leave nothing", {.physical = 1}, 1, "", "damageTakenPhysical 0.5", 0},
        {"armour leaves 1", {.physical = 3}, 1, "", "armor 5", 1},
        {"factors come before armour",
         {.physical = 5},
         2,
         "",
         "armor 2 damageTakenPhysical 1.5",
         13},
        {"armour is no resistance", {.magic = 3}, 1, "", "armor 2", 3},
        {"resistance", {.magic = 3}, 2, "", "resist 2", 4},
        {"magic factor", {.magic = 3, .physical = 1}, 1, "", "damageTakenMagic 2", 7},
        {"shield against magic alone",
         {.magic = 4, .physical = 1, .pure = 2},
         1,
         "",
         "rainbow_shield 1",
         3},
        {"multiplied by nothing", {.physical = 4}, 0, "freezeDamageBonus 1", "freeze 1", 1},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        test::Rules rules(TABLES);
        const Piece attacker = rules.unit("striker", "ann", 14, 12);
        const Piece target = rules.unit("target", "ben", 15, 12);
        test::lay(attacker, row.attacker);
        test::lay(target, row.target);
        const auto& formula = rules.get<ModifyDamage>();
        EXPECT_EQ(formula.modify(row.strike, attacker, target, row.multi), row.damage);
    }
}

// An execution shows as damage equal to the target's health. With "1" a target at its full 5 takes
// the usual 3, but one at 4 takes 4. The gold condition goes by the cost of the target's card,
// which is 3: "gold|3" holds and "gold|4" doesn't. A limit that is absent or no number excludes
// nobody.
TEST(Damage, KillsWhomeverAConditionNames) {
    const struct {
        const char* condition;
        int health;
        int damage;
    } rows[] = {
        {"1", 5, 3},    {"1", 4, 4},      {"gold|3", 5, 5},   {"gold|4", 5, 3},
        {"gold", 5, 5}, {"gold|x", 5, 5}, {"silver|1", 4, 3}, {"", 4, 3},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.condition);
        test::Rules rules(TABLES);
        const Piece attacker = rules.unit("striker", "ann", 14, 12);
        const Piece target = rules.unit("target", "ben", 15, 12);
        target->setHealth(row.health);
        // Without a condition the effect is left out altogether, since its text would have no
        // value.
        if (*row.condition) test::lay(attacker, std::string("execute ") + row.condition);
        const auto& strikes = rules.get<AttackDamageStrategy>();
        EXPECT_EQ(strikes.getAttackDamage(attacker, target), row.damage);
        const Piece castle = rules.match().getCombatObject("2");
        // One point would meet the condition "1". The answer is still 3, more than the castle has
        // left, so the damage isn't cut down to its health either.
        castle->setHealth(1);
        EXPECT_EQ(strikes.getAttackDamage(attacker, castle), 3) << "buildings are never executed";
    }
}

// Here -1 means that there is no strike back, and 0 that there is one which does nothing, as
// against the immune. A bonus multiplies before armour counts: 3 * 2 - 1 = 5. Half a bonus is
// dropped, leaving 3 - 1 = 2, and a bonus of -1 brings the strike to nothing, which counts as
// none.
TEST(Damage, OfTheStrikeBack) {
    const struct {
        const char* name;
        int distance;
        const char* attacker;
        const char* defender;
        int damage;
    } rows[] = {
        {"plain", 1, "", "", 3},
        {"out of range", 2, "", "", -1},
        {"doesn't strike back", 1, "", "no_retaliate 0.5", -1},
        {"doubled, then armour", 1, "armor 1", "retaliateBonus 1", 5},
        {"half a bonus is none", 1, "armor 1", "retaliateBonus 0.5", 2},
        {"a bonus that takes all", 1, "", "retaliateBonus -1", -1},
        {"no attack", 1, "", "damage -3", -1},
        {"against the immune", 1, "immunity 1", "", 0},
        {"never executes", 1, "damage 1", "execute gold", 3},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        test::Rules rules(TABLES);
        const Piece attacker = rules.unit("striker", "ann", 14, 12);
        const Piece defender = rules.unit("target", "ben", 14 + row.distance, 12);
        test::lay(attacker, row.attacker);
        test::lay(defender, row.defender);
        EXPECT_EQ(rules.get<AttackDamageStrategy>().getCounterattackDamage(attacker, defender),
                  row.damage);
    }
}

// Damage of 5 uses up 3 armour points and takes the other 2 from health, so 4 becomes 2. Fractions
// go against the piece: 5 less 2.5 leaves 2.
TEST(Damage, TakesArmourPointsFirst) {
    const struct {
        int armor;
        int health;
        double amount;
        int armorLeft;
        int healthLeft;
    } rows[] = {{3, 4, 5, 0, 2}, {3, 4, 2, 1, 4}, {0, 5, 2.5, 0, 2}, {0, 2, 5, 0, -3}};
    for (const auto& row : rows) {
        test::Rules rules(TABLES);
        const Piece piece = rules.unit("target", "ben", 15, 12);
        piece->armor = row.armor;
        piece->setHealth(row.health);
        rules.get<DealDamage>().execute(piece, row.amount, false);
        EXPECT_EQ(piece->armor, row.armorLeft);
        EXPECT_EQ(piece->health(), row.healthLeft);
        // Health may fall below zero and isn't raised to it, so the tile has to be given up at
        // anything from 0 down.
        EXPECT_EQ(rules.get<MapObjectIndex>().isOccupied(15, 12), row.healthLeft > 0);
    }
}

// Armour points count before the resolve does. Damage of 4 is more than the 3 health, but 2 points
// absorb half of it and 1 health is left, so nothing is spent. Damage of 9 would end at 3 - 7 =
// -4, and there the resolve is used. "armor 0" stands for an effect that changes nothing.
TEST(Damage, LeavesTheResoluteOnePoint) {
    const struct {
        const char* effect;
        int damage;
        int health;
        bool spent;
    } rows[] = {{"resolve 1", 9, 1, true}, {"resolve 1", 4, 1, false}, {"armor 0", 9, -4, false}};
    for (const auto& row : rows) {
        test::Rules rules(TABLES);
        const Piece piece = rules.unit("target", "ben", 15, 12);
        piece->armor = 2;
        piece->setHealth(3);
        test::lay(piece, row.effect);
        DamageGroup group;
        group.add(piece, row.damage);
        // Has to come before the damage is applied, while the group can still be changed and the
        // piece is alive.
        rules.get<ModifyDamage>().activateResolves(group);
        rules.get<ApplyAttackDamage>().applyWithoutDisplay(group);
        EXPECT_EQ(piece->health(), row.health);
        EXPECT_EQ(piece->consumeResolve, row.spent);
    }
}

}  // namespace
}  // namespace quill

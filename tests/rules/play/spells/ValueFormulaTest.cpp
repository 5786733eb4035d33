/*
 * Checks the number that SpellBaseDamageStrategy makes of a component's value text, with Ann as
 * the caster. One small board is set up, then each row of a table pairs a text and an optional
 * target with the expected whole number.
 */
#include <gtest/gtest.h>

#include "rules/play/spells/SpellBaseDamageStrategy.h"
#include "rules/state/cards/SpellComponent.h"
#include "tests/support/Rules.h"

namespace quill {
namespace {

constexpr const char* TABLES = R"({
    "Building": [{"name": "castle", "health": 25, "main_base": 1}, {"name": "tower", "health": 3}],
    "Unit": [{"name": "knight", "health": 3, "creatureType": "knight"},
             {"name": "rider", "health": 3, "creatureType": "hare,knight"}]})";

SpellComponent component(const char* value) {
    SpellComponent component;
    component.load({{"name", "c"}, {"value", {value}}});
    return component;
}

// Ann has a knight beside a rider and a dead knight, Ben a rider beside hers, and there is a wild
// knight.
TEST(ValueFormula, AsksTheBoard) {
    test::Rules rules(TABLES);
    const Piece knight = rules.unit("knight", "ann", 14, 12);
    const Piece rider = rules.unit("rider", "ann", 15, 12);
    // Health 0 leaves the piece on the board as dead, and the counts below must pass over it.
    rules.unit("knight", "ann", 15, 13)->setHealth(0);
    const Piece enemy = rules.unit("rider", "ben", 16, 12);
    rules.unit("knight", "npc", 17, 13);
    const Piece tower = rules.building("tower", "ben", 18, 12);
    const Piece castle = rules.match().getCombatObject("2");
    // Fractions are cut toward zero, so 7.9 gives 7 and -2.5 gives -2. byType picks by target:
    // castle, other building, then unit, and a missing entry gives 0. The counts start from the
    // first number: two living friends give 1 + 2 * 2 = 5, and Ben's rider with the wild knight
    // give 5 for the enemy. value_type_any,any,-1 finds four living units, so -4.
    const struct {
        const char* value;
        Piece target;
        int result;
    } rows[] = {
        {"3", nullptr, 3},
        {"0", nullptr, 0},
        {"7.9", nullptr, 7},
        {"-2.5", nullptr, -2},
        {"many", nullptr, 0},
        {"byType|10,5,3", castle, 10},
        {"byType|10,5,3", tower, 5},
        {"byType|10,5,3", enemy, 3},
        {"byTypeOfTarget|10,5,3", nullptr, 3},
        {"byType|10", tower, 0},
        {"friendly_unit_count|1|2", nullptr, 5},
        {"enemy_unit_count|1|2", nullptr, 5},
        {"meleeCast|2", rider, 2},
        {"meleeCast|2", enemy, 2},
        {"meleeCast|2", castle, 0},
        {"meleeCast|2", nullptr, 0},
        {"value_type_owned,knight,2", nullptr, 4},
        {"value_type_owned,hare,2", nullptr, 2},
        {"value_type_any,hare,2", nullptr, 4},
        {"value_type_any,any,-1", nullptr, -4},
        {"ifHasUnitName,rider,3,1", nullptr, 3},
        {"ifHasUnitName,tower,3,1", nullptr, 1},
        {"ifHasUnitType,hare,3,1", nullptr, 3},
        {"ifHasUnitType,monk,3", nullptr, 0},
    };
    const auto& values = rules.get<SpellBaseDamageStrategy>();
    for (const auto& row : rows) {
        SCOPED_TRACE(row.value);
        EXPECT_EQ(values.getFullActiveValue("ann", component(row.value), row.target), row.result);
    }
    EXPECT_THROW(values.getFullActiveValue("ann", component(""), nullptr), std::runtime_error);
}

}  // namespace
}  // namespace quill

/*
 * Plays a card with a single component at an enemy unit and checks what damage, heal, resource and
 * modify spells do to health, purse and match. The tests write just the fields of the component
 * that matter to them; a helper struct fills in the rest, sets up the match and the pieces, and
 * plays the card until everything has settled. Tables of rows then hold the input and the expected
 * number, with a new match for each row.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/match/ModifySpellModel.h"
#include "tests/support/Effects.h"
#include "tests/support/Rules.h"
#include "tests/support/SlowScreen.h"

namespace quill {
namespace {

// The card names a component "step" that has no row here; tablesWith() adds it for each test. A
// dying victim casts revenge, which does 1 damage to the enemy's castle.
constexpr const char* TABLES = R"({
    "Building": [{"name": "castle", "health": 25, "main_base": 1}],
    "Effect": [{"name": "resolve", "effect": ["resolve"], "value": ["1"], "duration": [9]}],
    "Unit": [{"name": "victim", "health": 5, "last_will": ["revenge"]}],
    "Spell": [{"name": "card", "target_type": "unit_or_building", "component": ["step"]},
              {"name": "revenge", "component": ["revenge"]}],
    "SpellComponent": [{"name": "revenge", "handler": "DamageSpell", "area": "everywhere",
                        "v2TargetOptions": "enemy,castle", "value": ["1"]}]})";

/// Ann plays a card of one component, described by `fields` of its row, at Ben's unit.
struct Table {
    // The parameter rules hides the member of the same name, so the body has to write this->rules
    // to reach the match.
    explicit Table(const char* fields, const test::Rules::Furnish& furnish = {},
                   const char* rules = "{}")
        : rules(tablesWith(fields, rules), furnish) {
        target = this->rules.unit("victim", "ben", 16, 12);
        neighbour = this->rules.unit("victim", "ben", 16, 13);
        // This is Ann's castle, the caster's side, while both victims are Ben's.
        castle = this->rules.match().getCombatObject("1");
    }
    static json::object tablesWith(const char* fields, const char* rules) {
        json::object tables = test::readObject(TABLES);
        json::object step = test::readObject(fields);
        step["name"] = "step";
        // Defaults go in just where the test gave nothing: one tile, and any kind of target on it.
        if (!step.contains("area")) step["area"] = "1";
        if (!step.contains("v2TargetOptions")) {
            step["v2TargetOptions"] = "friendly,enemy,units,buildings,castle";
        }
        tables["SpellComponent"].as_array().push_back(std::move(step));
        // emplace_array() starts the table afresh, so the game's settings are this one row. The
        // line above appends instead, to keep the row of revenge.
        tables["GameConfig"].emplace_array().push_back(test::readObject(rules));
        return tables;
    }
    void play(bool isSubAction = false) {
        const auto action = std::make_shared<SpellAction>("ann", "card", target->id());
        action->isSubAction = isSubAction;
        rules.send(ActionEvent::DO, action);
        rules.settle();
        // The text is evaluated only when the check fails, so front() isn't called on an empty
        // list.
        EXPECT_TRUE(rules.errors.empty()) << rules.errors.front();
    }

    test::Rules rules;
    Piece target, neighbour, castle;
};

// All targets start with 5 health. Magic damage of 3 ignores armour and leaves 2, but resist 2
// cuts it to 1 and leaves 4; for physical damage armour does the same. With both bonuses a value
// of 1 becomes 3, while a value of 0 becomes 1.
TEST(DamageSpell, DamagesByItsKind) {
    const struct {
        const char* name;
        const char* component;
        const char* caster;
        const char* target;
        int health;
    } rows[] = {
        {"magic", R"({"value": ["3"]})", "", "armor 2", 2},
        {"resisted", R"({"value": ["3"]})", "", "resist 2", 4},
        {"physical", R"({"value": ["3"], "command": "physical_damage"})", "", "armor 2", 4},
        {"true", R"({"value": ["3"], "command": "true_damage"})", "", "armor 2 resist 2", 2},
        {"immune", R"({"value": ["3"], "command": "true_damage"})", "", "immunity 1", 5},
        {"lethal also to the immune", R"({"value": ["lethal"]})", "spellDamage 2", "immunity 1", 0},
        {"all but one", R"({"value": ["__health_damage"]})", "", "", 1},
        {"raised", R"({"value": ["1"]})", "spellDamage 1 spellDamageCardsOnly 1", "", 2},
        {"raised from nothing", R"({"value": ["0"]})", "spellDamage 1 spellDamageCardsOnly 1", "",
         4},
        {"saved", R"({"value": ["9"]})", "", "resolve 1", 1},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        json::object component = test::readObject(row.component);
        component["handler"] = "DamageSpell";
        // The temporary string lives until the end of this statement, which is enough because the
        // constructor parses it.
        Table table(json::serialize(component).c_str());
        // Whatever strengthens Ann's spells is laid on her castle.
        test::lay(table.castle, row.caster);
        test::lay(table.target, row.target);
        table.play();
        EXPECT_EQ(table.target->health(), row.health);
        EXPECT_EQ(table.neighbour->health(), 5);
        // Matters in the last row: resolve stops the 9 damage at 1 health and is used up by it.
        EXPECT_TRUE(table.target->getMatchingEffects("resolve").empty());
    }
}

TEST(DamageSpell, SetsOffWhatTheDeadLeaveBehind) {
    // The last will of each takes a point from the enemy's castle.
    Table all(R"({"handler": "DamageSpell", "area": "3", "value": ["5"]})");
    all.play();
    EXPECT_TRUE(all.target->isDead() && all.neighbour->isDead());
    // Both victims die and each takes one point, so 25 becomes 23.
    EXPECT_EQ(all.castle->health(), 23);

    Table quiet(R"({"handler": "DamageSpell", "area": "3", "value": ["5"],
                    "modifier": ["suppress_last_will"]})");
    quiet.play();
    EXPECT_TRUE(quiet.target->isDead());
    // With the last wills suppressed the same deaths cost the castle nothing.
    EXPECT_EQ(quiet.castle->health(), 25);
}

// The victim's maximum is 5, so 2 and 9 give 5 and not 11. A heal of 0 brings 7 back down to 5,
// and a heal of -1 turns 4 into 3.
TEST(HealSpell, HealsUpToTheMaximum) {
    const struct {
        const char* value;
        int health;
        const char* caster;
        int healed;
    } rows[] = {{"1", 2, "", 3},    {"9", 2, "", 5},
                {"full", 2, "", 5}, {"1", 2, "increase_heal 1", 4},
                {"0", 7, "", 5},    {"-1", 4, "", 3}};
    for (const auto& row : rows) {
        SCOPED_TRACE(row.value);
        // Doubled braces are how fmt writes a single one.
        Table table(
            fmt::format(R"({{"handler": "HealSpell", "value": ["{}"]}})", row.value).c_str());
        test::lay(table.castle, row.caster);
        table.target->setHealth(row.health);
        table.play();
        EXPECT_EQ(table.target->health(), row.healed);
    }
}

TEST(ResourceSpell, FillsThePurse) {
    const struct {
        const char* name;
        const char* component;
        const char* rules;
        // The limit stops a gain but takes nothing away: 5 and 9 give 10 under a limit of 10,
        // while under a limit of 4 the purse stays at 5.
        int gold;  // of 5
        int treasure;
    } rows[] = {
        {"gold", R"("value": ["3"])", "{}", 8, 0},
        {"up to the limit", R"("value": ["9"])", R"({"goldLimit": 10})", 10, 0},
        {"nothing above it", R"("value": ["9"])", R"({"goldLimit": 4})", 5, 0},
        {"never less", R"("value": ["-2"])", "{}", 5, 0},
        {"on the caster's turn", R"("value": ["3"], "command": "gold_on_turn")", "{}", 8, 0},
        {"treasure", R"("value": ["3"], "command": "treasure")", "{}", 5, 3},
    };
    for (const auto& row : rows) {
        // A slow screen may delay the gain but must not change the sum.
        for (const double delay : {0, 1}) {
            SCOPED_TRACE(row.name);
            Table table(fmt::format(R"({{"handler": "ResourceSpell", {}}})", row.component).c_str(),
                        test::slowScreen(delay), row.rules);
            table.play();
            EXPECT_EQ(table.rules.match().getGoldAmount("ann"), row.gold);
            EXPECT_EQ(table.rules.match().getTreasureAmount("ann"), row.treasure);
        }
    }
    Table late(R"({"handler": "ResourceSpell", "value": ["3"], "command": "gold_on_turn"})");
    // With this command the card gives its gold only if it is the caster's turn, so the purse
    // stays at 5.
    late.rules.match().setCurrentTurn("ben");
    late.play();
    EXPECT_EQ(late.rules.match().getGoldAmount("ann"), 5);
}

TEST(ModifySpell, RemembersWhereTheTargetStands) {
    Table table(R"({"handler": "ModifySpell", "value": ["replacementTech"]})");
    table.play();
    // The point is kept under the caster's name although the unit on it is Ben's.
    EXPECT_EQ(table.rules.get<ModifySpellModel>().getReplacementPoint("ann"), (Tile{16, 12}));
}

}  // namespace
}  // namespace quill

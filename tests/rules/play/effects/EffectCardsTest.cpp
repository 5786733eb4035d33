/*
 * Plays a one-component card on a piece and checks what its handler does to effects, health,
 * ownership or form. Match writes the component under test into the tables before the rules are
 * built, and cast sends it as an action and lets the match settle. The tests then read the result
 * from the piece itself and from AttributeProvider. Many cases run with the two rule switches on
 * and off, because the health that is left depends on them.
 */
#include <gtest/gtest.h>

#include "rules/play/effects/AttributeProvider.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/SpellAction.h"
#include "tests/support/Rules.h"

namespace quill {
namespace {

// The plain unit has attack 2 and health 4, the starting point for the sums below. Effects with a
// stack of 99 can be laid in any amount the cases need, while blessed changes maximum health and
// damage together.
constexpr const char* TABLES = R"({
    "Unit": [
        {"name": "plain", "health": 4, "physical_damage": 2, "creatureType": "elf"},
        {"name": "lamb", "health": 4},
        {"name": "giant", "health": 8, "armorV2": 3},
        {"name": "midge", "health": 2},
        {"name": "singer", "health": 4, "aura": "song"}],
    "Building": [{"name": "castle", "health": 25, "main_base": 1},
                 {"name": "drum", "health": 5, "bonus": ["blessed"]}],
    "Spell": [{"name": "card", "target_type": "target", "component": ["it"]}],
    "GameMode": [{"name": "hero"}],
    "Effect": [
        {"name": "attack_100", "effect": ["damage"], "value": ["1"], "duration": [9],
         "stack": [99]},
        {"name": "permanent_attack_reduce", "effect": ["damage"], "value": ["-1"], "duration": [9],
         "stack": [99]},
        {"name": "permanent_max_health", "effect": ["max_health"], "value": ["1"], "duration": [9],
         "stack": [99]},
        {"name": "permanent_health_reduce", "effect": ["max_health"], "value": ["-1"],
         "duration": [9], "stack": [99]},
        {"name": "permanent_move_increase", "effect": ["movement"], "value": ["1"],
         "duration": [9]},
        {"name": "blessed", "effect": ["max_health", "damage"], "value": ["3", "1"],
         "duration": [9, 9]}]})";

/// A match in which Ann holds a card with one component, which hits only its target.
class Match : public test::Rules {
public:
    // The tables must be complete before the base class is constructed, which is why a static
    // function makes them: no member of Match exists yet at that point.
    Match(const char* component, bool fixes = true) : Rules(tables(component, fixes)) {}

    void cast(const Piece& target, std::int32_t multiplier = 0) {
        const auto action = std::make_shared<SpellAction>("ann", "card", target->id());
        // The card is not in Ann's hand as a played card would be, so the action is marked as an
        // automatic part of another one.
        action->isSubAction = action->isAutomatic = true;
        action->multiplier = multiplier;
        send(ActionEvent::DO, action);
        // Settling comes before the checks, so that what follows from the action has also happened
        // by the time a test looks.
        settle();
    }

private:
    static json::object tables(const char* component, bool fixes) {
        json::object tables = test::readObject(TABLES);
        json::object row = test::readObject(component);
        row["name"] = "it";
        // A component that names its own targets keeps them; the others may hit friend and foe,
        // units and buildings, so one set of options serves all handlers.
        if (!row.contains("targets")) row["v2TargetOptions"] = "friendly,enemy,units,buildings";
        row["area"] = "1";
        tables["SpellComponent"] = json::array{row};
        // Both switches go together: a case tests either all the corrected rules or none of them.
        tables["GameConfig"] = json::array{{{"fixMaxHP", fixes}, {"fixHiddenIntent", fixes}}};
        return tables;
    }
};

// With the switches on, a gain in maximum health heals by the same amount: blessed takes 2 of 4 to
// 5 of 7, and with them off health stays 2. The number after the bar is a stack, and the
// multiplier of the action scales it: 2 * 3 = 6 on top of attack 2 gives 8. The forms with
// value_type count creatures, one elf of Ann's or two on the whole board, times 2. Names without
// an effect and stacks that are no number are skipped, and the rest of the list still works.
TEST(EffectCards, ChangeAttackAndHealth) {
    const struct {
        const char* component;
        const char* unit;
        std::int32_t health;  // before
        std::int32_t multiplier;
        std::int32_t attack, healthAfter, maxHealth;
        bool fixes = true;
    } rows[] = {
        {R"({"value": ["blessed"]})", "plain", 2, 0, 3, 5, 7},
        {R"({"value": ["blessed"]})", "plain", 2, 0, 3, 2, 7, false},
        {R"({"value": ["attack_100|2"]})", "plain", 2, 3, 8, 2, 4},
        {R"({"value": ["attack_100|value_type_owned,elf,2"]})", "plain", 4, 0, 4, 4, 4},
        {R"({"value": ["attack_100|value_type_any,elf,2"]})", "plain", 4, 0, 6, 4, 4},
        {R"({"value": ["attack_100|value_type_any,orc,2"]})", "plain", 4, 0, 2, 4, 4},
        {R"({"value": ["gone", "", "attack_100|x", "attack_100"]})", "plain", 4, 0, 3, 4, 4},
        {R"({"command": "to_attack", "value": ["5"]})", "plain", 4, 0, 5, 4, 4},
        {R"({"command": "to_attack", "value": ["1"]})", "plain", 4, 0, 1, 4, 4},
        {R"({"command": "to_max_health", "value": ["3"]})", "plain", 1, 0, 2, 3, 3},
        {R"({"command": "to_max_health", "value": ["6"]})", "plain", 1, 0, 2, 6, 6},
        {R"({"command": "set_attack_to_health"})", "plain", 3, 0, 3, 3, 4},
        {R"({"command": "__flip_attack_health"})", "plain", 3, 0, 3, 2, 2},
        {R"({"command": "__flip_attack_health"})", "lamb", 4, 0, 4, 0, 0},
        {R"({"command": "__flip_attack_health"})", "lamb", 4, 0, 4, 1, 1, false},
        {R"({"command": "__double_attack"})", "plain", 4, 0, 4, 4, 4},
        {R"({"command": "__double_attack"})", "lamb", 4, 0, 1, 4, 4},
        {R"({"command": "per_enemy_aura", "value": ["2"]})", "plain", 4, 0, 4, 6, 6},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.component);
        json::object component = test::readObject(row.component);
        component["handler"] = "EffectSpell";
        Match match(json::serialize(component).c_str(), row.fixes);
        // Ben's singer is the one enemy with an aura, which gives per_enemy_aura its single +2.
        // His plain unit is the second elf for the "any" count.
        match.unit("singer", "ben", 18, 10);
        match.unit("plain", "ben", 18, 12);
        const Piece unit = match.unit(row.unit, "ann", 14, 12);
        // Health is set after the piece is made and before the cast, so a row can start from a
        // wounded unit.
        unit->setHealth(row.health);
        match.cast(unit, row.multiplier);
        const auto& attributes = match.get<AttributeProvider>();
        EXPECT_EQ(attributes.attackDamage(unit), row.attack);
        EXPECT_EQ(unit->health(), row.healthAfter);
        EXPECT_EQ(attributes.maxHealth(unit), row.maxHealth);
    }
}

// With the target "player" the effect goes to the caster's castle, though the card is cast at a
// unit of Ben's. A value with a count of 0 is passed over, the next one is taken with a stack of 1
// in spite of its 5, and the third is not laid at all.
TEST(EffectCards, GiveTheCasterOneEffect) {
    Match match(R"({"handler": "EffectSpell", "targets": "player",
                    "value": ["blessed|0", "attack_100|5", "permanent_max_health"]})");
    match.cast(match.unit("plain", "ben", 14, 12));
    const PieceEffects effects = match.match().getBuilding("1")->getRawEffects();
    ASSERT_EQ(effects.size(), 1U);
    EXPECT_EQ(effects.front()->name, "attack_100");
    EXPECT_EQ(effects.front()->stack, 1);
}

TEST(EffectCards, TakeEffectsAway) {
    for (const char* value : {R"("blessed")", R"("")"}) {
        Match match(
            (R"({"handler": "RemoveEffectSpell", "value": [)" + std::string(value) + "]}").c_str());
        const Piece unit = match.unit("plain", "ben", 14, 12);
        match.give(unit, "blessed");
        match.give(unit, "attack_100");
        // The maximum is 4 + 3 = 7 while blessed lies there. Losing it takes the 3 points off
        // current health as well, and 3 - 3 leaves none.
        unit->setHealth(3);
        match.cast(unit);
        // Blessed makes two entries, damage and max_health, and both go by its name; the single
        // entry left is attack_100.
        EXPECT_EQ(unit->getRawEffects().size(), value == std::string(R"("")") ? 0U : 1U);
        EXPECT_TRUE(unit->isDead()) << "it lived by its blessing";
    }
}

TEST(EffectCards, TakePiecesOver) {
    const struct {
        const char* command;
        const char* owner;
        const char* original;
        const char* ownerAfter;
        const char* revertOwner;
    } rows[] = {
        {"", "ben", "", "ann", "ben"},       {"", "ben", "npc", "ann", "npc"},
        {"permanent", "ben", "", "ann", ""}, {"switch", "ann", "", "ben", ""},
        {"switch", "npc", "", "ann", ""},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(std::string(row.command) + " " + row.owner);
        Match match(
            (R"({"handler": "MindControlSpell", "command": ")" + std::string(row.command) + "\"}")
                .c_str());
        const Piece unit = match.unit("plain", row.owner, 14, 12);
        unit->originalOwner = row.original;
        // Set beforehand, so that the rows which expect no revertOwner prove that it is cleared
        // and not just left unset.
        unit->revertOwner = "ben";
        match.cast(unit);
        EXPECT_EQ(unit->owner(), row.ownerAfter);
        // A piece goes back to its original owner if it has one, as the npc row shows, and
        // otherwise to the one it was taken from.
        EXPECT_EQ(unit->revertOwner, row.revertOwner);
        // The first owner is recorded once: a value that is already there survives the change of
        // hands.
        EXPECT_EQ(unit->originalOwner, *row.original ? row.original : row.owner);
    }
}

TEST(EffectCards, CutTheHealthOfThoseWhoLoseABuilding) {
    for (const bool fixes : {true, false}) {
        Match match(R"({"handler": "MindControlSpell"})", fixes);
        const Piece drum = match.building("drum", "ben", 19, 12);
        const Piece theirs = match.unit("plain", "ben", 14, 12);
        const Piece mine = match.unit("plain", "ann", 15, 12);
        // The drum raises the maximum of Ben's unit to 4 + 3 = 7, so 6 is a legal health with room
        // to lose.
        theirs->setHealth(6);
        match.cast(drum);
        // With the switches on the loss is subtracted, 6 - 3 = 3. With them off, health is just
        // cut to the new maximum of 4.
        EXPECT_EQ(theirs->health(), fixes ? 3 : 4);
        // Ann's unit gains from the drum that is now hers: 4 + 3 = 7 with the switches on, while
        // with them off current health stays at 4.
        EXPECT_EQ(mine->health(), fixes ? 7 : 4);
    }
}

// With the switches on the giant arrives at its full 8. With them off it keeps the 1 point of
// damage that the plain unit had, 8 - 1 = 7, and the midge is cut from 3 to its maximum of 2.
TEST(EffectCards, TransformPieces) {
    const struct {
        const char* name;
        bool fixes;
        std::int32_t health, weakness, healthAfter;
    } rows[] = {
        {"giant", true, 3, 0, 8},  {"giant", false, 3, 0, 7}, {"midge", false, 3, 0, 2},
        {"midge", false, 1, 0, 1}, {"midge", false, 1, 3, 1}, {"midge", true, 1, 3, 1},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        Match match(
            (R"({"handler": "TransformSpell", "value": [")" + std::string(row.name) + "\"]}")
                .c_str(),
            row.fixes);
        const Piece unit = match.unit("plain", "ben", 14, 12);
        // The weakness goes on before health is set, so that the row's health is what the cast
        // finds. Three stacks against the 2 health of a midge would make a maximum of -1.
        if (row.weakness > 0) match.give(unit, "permanent_health_reduce", row.weakness);
        unit->setHealth(row.health);
        match.cast(unit);
        EXPECT_EQ(unit->name(), row.name);
        EXPECT_EQ(unit->health(), row.healthAfter);
        // Whatever weakness the piece carried over, its new form must not end up with a maximum of
        // zero or less.
        EXPECT_EQ(match.get<AttributeProvider>().maxHealth(unit) > 0, true);
    }
}

TEST(EffectCards, TransformIntoWhatTheServerDealt) {
    Match match(R"({"handler": "TransformSpell", "command": "specialCards", "value": ["zoo"]})");
    // The names are used in the order they were dealt, one for each cast. The third cast comes
    // after the end of the list and leaves a midge.
    match.state().getSpecialCards()["zoo"] = {"giant", "midge"};
    const Piece unit = match.unit("plain", "ben", 14, 12);
    for (const char* name : {"giant", "midge", "midge"}) {
        match.cast(unit);
        EXPECT_EQ(unit->name(), name);
    }
}

}  // namespace
}  // namespace quill

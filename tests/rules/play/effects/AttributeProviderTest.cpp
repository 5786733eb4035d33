/*
 * Checks how a piece's attributes and a card's cost are worked out from definition rows, laid
 * effects, card mods and the other pieces on the board. The tests build a fresh test::Rules from
 * TABLES, put pieces on the board, lay effects on them or on a castle, and then ask
 * AttributeProvider. Where many cases share a path they are rows of a table, and the expected
 * number pins down a limit or a rounding rule. Some checks fold two answers into one number, tens
 * and units, so that a failure shows both at once.
 */
#include <gmock/gmock.h>

#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/effects/CombatActionModel.h"
#include "rules/state/cards/SpellModel.h"
#include "rules/state/pieces/BuildingModel.h"
#include "rules/state/pieces/Effect.h"
#include "rules/state/pieces/UnitModel.h"
#include "tests/support/Rules.h"

namespace quill {
namespace {

// The numbers leave room on both sides of the limits: u moves 3 between a minimum of 1 and a
// maximum of 4, and its damage of 2 and 1 makes a base attack of 3. Specials pair up with
// special_value by position, so a witch charges enemies 1 and her own side 2 per spell.
constexpr const char* TABLES = R"({
    "GameConfig": [{"maxMovement": 4, "minMovement": 1}],
    "Unit": [{"name": "u", "health": 5, "armor": 3, "resist": 1, "physical_damage": 2,
              "magic_damage": 1, "action_count": 1, "movement_count": 1, "movement": 3,
              "max_range": 2, "min_range": 2, "armorV2": 1, "creatureType": "elf,dragon"},
             {"name": "witch", "health": 1, "special": ["enemySpellCost", "yourSpellCost"],
              "special_value": [1, 2]}],
    "Building": [{"name": "castle", "health": 9, "main_base": 1},
                 {"name": "tower", "health": 3, "armor": 5, "max_range": 1,
                  "special": ["unitCost", "enemyUnitCost"], "special_value": [1, 3]}],
    "Spell": [{"name": "spell", "cost": 2, "target_value": "a,meleeCast", "trap": 1},
              {"name": "bolt", "cost": 2}, {"name": "u", "cost": 4, "unitOrBuildingDisplay": "u"},
              {"name": "mate", "cost": 4, "unitOrBuildingDisplay": "u", "target_value": "__companion"},
              {"name": "tower", "cost": 3, "unitOrBuildingDisplay": "tower"}]})";

/// Lays "kind value" effects on the piece, separated by commas.
void lay(const Piece& piece, const std::string& effects) {
    std::istringstream list(effects);
    // Extraction fails at the end of the text, so an empty string lays nothing and the row shows
    // the bare definition.
    for (std::string kind, value; list >> kind >> value;) {
        Effect effect;
        // The kind is also the name, so different kinds stay separate effects. A duration of 9
        // keeps them alive for the whole test.
        effect.load({{"name", kind}, {"effect", {kind}}, {"value", {value}}, {"duration", {9}}});
        piece->addEffect(&effect, 1);
    }
}

TEST(AttributeProvider, AddsEffectsToTheDefinition) {
    using Attribute = std::int32_t (AttributeProvider::*)(const Piece&) const;
    // Multipliers are added to 1 after the flat bonuses: damage 0.5 with attack 0.5 gives (3 +
    // 0.5) * 1.5 = 5.25, which is cut to 5. The limits differ by attribute: range stops at 1 and
    // minRange at 0, minRange is not raised by a bonus, and attackCount may go below zero. The cap
    // on movement holds for this turn, while nextTurnMovement reaches 3 + 5 = 8 but does not fall
    // below 1.
    const struct {
        const char* effects;
        Attribute attribute;
        int value;
    } rows[] = {
        {"", &AttributeProvider::range, 2},
        {"range -3", &AttributeProvider::range, 1},
        {"range -3", &AttributeProvider::minRange, 0},
        {"range -1", &AttributeProvider::minRange, 1},
        {"range -0.5", &AttributeProvider::minRange, 2},
        {"range 2", &AttributeProvider::minRange, 2},
        {"range 2", &AttributeProvider::nextTurnRange, 4},
        {"movement 5", &AttributeProvider::movement, 4},
        {"movement -5", &AttributeProvider::movement, 0},
        {"movement -5", &AttributeProvider::nextTurnMovement, 1},
        {"movement 5", &AttributeProvider::nextTurnMovement, 8},
        {"attack_count -3", &AttributeProvider::attackCount, -2},
        {"summon_sick_attack 1", &AttributeProvider::attackCount, 0},
        {"summon_sick_attack 1 haste 1", &AttributeProvider::attackCount, 1},
        {"movement_count -9", &AttributeProvider::movementCount, 0},
        {"movement_count -9", &AttributeProvider::nextTurnMoveCount, 0},
        {"armor_multi 0.5", &AttributeProvider::armor, 4},
        {"armor -1.5", &AttributeProvider::armor, 1},
        {"resist 2 resist_multi 1", &AttributeProvider::resist, 6},
        {"max_health 2", &AttributeProvider::maxHealth, 7},
        {"armorV2 x", &AttributeProvider::maxArmor, 0},
        {"armorV2 2", &AttributeProvider::maxArmor, 3},
        {"attack 0.5", &AttributeProvider::attackDamage, 4},
        {"damage -5 attack 0.5", &AttributeProvider::attackDamage, -3},
        {"damage 0.5 attack 0.5", &AttributeProvider::attackDamage, 5},
        {"noAttackBuff 1 damage 3 attack 1", &AttributeProvider::attackDamage, 3},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.effects);
        test::Rules rules(TABLES);
        const Piece unit = rules.unit("u", "ann", 14, 12);
        lay(unit, row.effects);
        // The row holds a pointer to a member function, so the parentheses are needed: the call
        // binds tighter than the .* operator.
        EXPECT_EQ((rules.get<AttributeProvider>().*row.attribute)(unit), row.value);
    }
}

TEST(AttributeProvider, SlowsBothPlayersByTheLowerLimit) {
    test::Rules rules(TABLES);
    const auto& attributes = rules.get<AttributeProvider>();
    const Piece mine = rules.unit("u", "ann", 14, 12);
    const Piece yours = rules.unit("u", "ben", 18, 12);
    // The limit lies on a castle, not on the units, and still slows the units of both players from
    // 3 to 2. With a second limit of 1 on the other castle the lower one counts; they are not
    // added up.
    lay(rules.match().getBuildings()[0], "speed_limit 2");
    EXPECT_EQ(attributes.movement(mine), 2);
    EXPECT_EQ(attributes.movement(yours), 2);
    lay(rules.match().getBuildings()[1], "speed_limit 1");
    EXPECT_EQ(attributes.movement(mine), 1);
}

TEST(AttributeProvider, RewardsARampageAfterItsFirstAction) {
    test::Rules rules(TABLES);
    const auto& attributes = rules.get<AttributeProvider>();
    const Piece unit = rules.unit("u", "ann", 14, 12);
    lay(unit, "rampage 1");
    // Tens are attacks and units are moves, so 11 means one of each, and 22 means that the first
    // attack raised both counts.
    EXPECT_EQ(attributes.attackCount(unit) * 10 + attributes.movementCount(unit), 11);
    rules.get<CombatActionModel>().usedAttack(unit->id(), "2");
    EXPECT_EQ(attributes.attackCount(unit) * 10 + attributes.movementCount(unit), 22);
}

TEST(AttributeProvider, KnowsThatBuildingsStandStill) {
    test::Rules rules(TABLES);
    const auto& attributes = rules.get<AttributeProvider>();
    const Piece tower = rules.building("tower", "ann", 14, 12);
    // The row of the tower has armor 5, yet armor answers 0 for a building, as both movement
    // queries do.
    EXPECT_EQ(
        attributes.movement(tower) + attributes.nextTurnMovement(tower) + attributes.armor(tower),
        0);
    // With no definition under the new name, maxHealth and maxArmor fall back to 0 instead of
    // failing.
    tower->setName("unknown");
    EXPECT_EQ(attributes.maxHealth(tower) + attributes.maxArmor(tower), 0);
    lay(tower, "range 5");
    // The test still holds the piece after the match is emptied, and the range 5 laid on it no
    // longer counts: the answer is the lower limit of 1.
    rules.match().clear();
    EXPECT_EQ(attributes.range(tower), 1) << "the match has ended";
}

// Surcharges and reductions are summed before the result is held at zero: bolt costs 2, an enemy
// witch adds 1 and reduce_cost 3 takes it to 0, not to 1. A free dragon is different, since the
// surcharge of 1 from its owner's tower is still paid. In reduceCreatureCost the amount stands in
// the key, so "elf,-1" with the value 5 takes off just 1. The last row shows that a building card
// ignores unit surcharges, creature reductions and the witch.
TEST(AttributeProvider, CountsWhatACardCosts) {
    const struct {
        const char* card;
        const char* mods;
        const char* board;   // owner and name of pieces
        const char* castle;  // effects on the player's castle
        int cost;
    } rows[] = {
        {"bolt", "{}", "", "", 2},
        {"bolt", R"({"reduce_cost": 3})", "", "", 0},
        {"bolt", R"({"reduce_cost": 3})", "ben witch", "", 0},
        {"bolt", R"({"reduce_cost": 1, "reduce_cost_perma": "1"})", "ben witch", "", 1},
        {"bolt", R"({"rebound": true})", "ben witch", "", 1},
        {"bolt", R"({"rebound": false})", "ann witch", "", 4},
        {"bolt", R"({"free_dragon_one_turn": 1, "reduceCreatureCost,any,-1": 1})", "", "", 2},
        {"bolt", "{}", "ann tower", "focusCost 3 trapCost 3", 2},
        {"spell", "{}", "", "focusCost 1 trapCost 3", 6},
        {"u", "{}", "", "unitCost 1 unitCost|elf 2 unitCost|orc 9 unitCost|companion 9", 7},
        {"mate", "{}", "", "unitCost|companion 2", 6},
        {"u", "{}", "ben tower ann tower ben witch", "", 8},
        {"u", R"({"free_dragon_one_turn": 1})", "ann tower", "", 1},
        {"u", R"({"reduce_dragon_cost_1": 1, "reduce_dragon_cost_2": 1})", "", "", 1},
        {"u", R"({"reduceCreatureCost,elf,-1": 5, "reduceCreatureCost,orc,-1": 5})", "", "", 3},
        {"tower", R"({"reduceCreatureCost,any,-1": 1})", "ben tower ben witch", "unitCost 5", 3},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(std::string(row.card) + " " + row.mods + " " + row.board + " " + row.castle);
        test::Rules rules(TABLES);
        std::istringstream board(row.board);
        for (std::string owner, name; board >> owner >> name;) {
            // Pieces of one row share a tile, which does no harm here because the cost depends on
            // who owns them, not on where they stand.
            name == "tower" ? rules.building("tower", owner.c_str(), 14, 12)
                            : rules.unit(name.c_str(), owner.c_str(), 14, 12);
        }
        // The first building is Ann's castle, and the cost is asked for Ann, so these effects
        // count as her own.
        lay(rules.match().getBuildings()[0], row.castle);
        PlayerSpell card;
        card.load({{"mods", *platform::parseJson(row.mods)}});
        // The second row of u adds 3 for the enemy tower and 1 for her own to the base of 4, which
        // makes 8; the witch touches spells alone.
        EXPECT_EQ(rules.get<AttributeProvider>().cost(
                      *rules.get<SpellModel>().getSpell(row.card, "1"), &card, "ann"),
                  row.cost);
    }
    test::Rules rules(TABLES);
    rules.match().clear();
    const Spell& card = *rules.get<SpellModel>().getSpell("u", "1");
    // Without a match and without a held card, the printed cost of 4 is left.
    EXPECT_EQ(rules.get<AttributeProvider>().cost(card, nullptr, "ann"), 4)
        << "the match has ended";
}

TEST(AttributeProvider, ShowsCardsWithWhatTheyGained) {
    test::Rules rules(TABLES);
    const auto& attributes = rules.get<AttributeProvider>();
    PlayerSpell card;
    card.setMod("gain_health", 2);
    card.setMod("gain_attack", 3);
    const auto& unit = *rules.get<UnitModel>().get("u", "1");
    const auto& tower = *rules.get<BuildingModel>().get("tower", "1");
    // Health is 5 + 2 = 7 and attack 3 + 3 = 6, hence 76. The tower stays at its plain 3 and 0, so
    // these mods are not for buildings.
    EXPECT_EQ(attributes.cardHp(unit, card) * 10 + attributes.cardAttack(unit, card), 76);
    EXPECT_EQ(attributes.cardHp(tower, card) * 10 + attributes.cardAttack(tower, card), 30);
}

}  // namespace
}  // namespace quill

/*
 * Loads units and buildings from small JSON rows and checks what becomes of the fields: lists cut
 * at commas, specials paired with values by position, and numbers that a row can't set freely.
 * Each row holds just the keys under test.
 */
#include <gmock/gmock.h>

#include "platform/data/Json.h"
#include "rules/state/pieces/Building.h"
#include "rules/state/pieces/Unit.h"

namespace quill {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

template <class Piece>
Piece loaded(const char* row) {
    Piece piece;
    piece.load(platform::parseJson(row)->get_object());
    return piece;
}

TEST(Unit, KnowsItsCreatureTypes) {
    // The list is cut at the comma and not trimmed, so the second type keeps its space and "beast"
    // isn't found. A type has to match whole, hence no "drag", while "any" fits even a unit
    // without types.
    const auto dragon = loaded<Unit>(R"({"creatureType":"dragon, beast"})");
    EXPECT_THAT(dragon.getCreatureTypeList(), ElementsAre("dragon", " beast"));
    EXPECT_TRUE(dragon.hasCreatureType("dragon"));
    EXPECT_TRUE(dragon.hasCreatureType("any"));
    EXPECT_FALSE(dragon.hasCreatureType("beast"));
    EXPECT_FALSE(dragon.hasCreatureType("drag"));
    EXPECT_TRUE(Unit().hasCreatureType("any"));
    EXPECT_THAT(Unit().getCreatureTypeList(), IsEmpty());
}

TEST(ICombatObject, FindsTheFirstSpecialOfANameAndAllByTheirPlace) {
    // The two arrays go by index: a search for "permaBuff" stops at place 0 with "a", and "b" is
    // reached only through place 2. "bare" at place 3 has no value and reads as 0, just like an
    // absent name, so hasSpecial is needed to tell them apart.
    const auto unit = loaded<Unit>(
        R"({"special":["permaBuff","unitCost","permaBuff","bare"],"special_value":["a",-2,"b"]})");
    EXPECT_EQ(unit.specialValueAsString("permaBuff"), "a");
    EXPECT_EQ(unit.specialValueByIndexAsString(2), "b");
    EXPECT_EQ(unit.specialValue("unitCost"), -2);
    EXPECT_TRUE(unit.hasSpecial("bare"));
    EXPECT_EQ(unit.specialValue("bare"), 0);
    EXPECT_EQ(unit.specialValue("other"), 0);
    EXPECT_EQ(unit.specialValueAsString("other"), "");
}

TEST(ICombatObject, SplitsItsSynergyAndNeverVanishes) {
    const auto both = loaded<Unit>(
        R"({"synergy_bonus_type":"x","synergy_bonus_effect":"y","synergy_bonus":"elf,song,z"})");
    EXPECT_EQ(both.synergy_bonus_type + "/" + both.synergy_bonus_effect, "elf/song");
    // With a single part the effect ends up empty: the "y" of its own key doesn't survive beside a
    // synergy_bonus.
    const auto type = loaded<Unit>(R"({"synergy_bonus_effect":"y","synergy_bonus":"elf"})");
    EXPECT_EQ(type.synergy_bonus_type + "/" + type.synergy_bonus_effect, "elf/");
    EXPECT_EQ(loaded<Unit>(R"({"spriteScale":0})").spriteScale, 1);
    EXPECT_EQ(loaded<Unit>(R"({"spriteScale":0.5})").spriteScale, 0.5);
}

TEST(Building, ActsOnceAndStaysWhateverItsRowSays) {
    const auto tower = loaded<Building>(
        R"({"health":6,"action_count":3,"movement_count":2,"armor":4,"heal":5,"isObstacle":"yes"})");
    EXPECT_EQ(tower.health, 6);
    EXPECT_EQ(tower.action_count, 1);
    EXPECT_EQ(tower.movement_count + tower.armor + tower.heal, 0);
    EXPECT_TRUE(tower.isObstacle);
}

}  // namespace
}  // namespace quill

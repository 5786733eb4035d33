/*
 * Checks how casts are collected in a CastGroup and carried out. Cards are added with a strength
 * and a target, then executeAndRelease casts them in order; ExecuteSpellsFromList and SpringTrap
 * start from a list of cards or an effect instead. The Casts base writes down each cast, and run()
 * returns that text for comparison.
 */
#include "rules/play/triggers/ActivateEventSpells.h"
#include "rules/play/triggers/SpringTrap.h"
#include "tests/rules/play/triggers/Casts.h"

namespace quill {
namespace {

class CastGroupTest : public test::Casts {
protected:
    CastGroupTest()
        : Casts(R"({
            "Unit": [{"name": "plain", "health": 5}],
            "Building": [{"name": "castle", "health": 25, "main_base": 1}],
            "Spell": [{"name": "a", "target_type": "unit"}, {"name": "b", "target_type": "unit"},
                      {"name": "mine", "target_type": "friendlyCastle"},
                      {"name": "theirs", "target_type": "enemyCastle"}],
            "Effect": [{"name": "trap", "effect": ["trapOnUnitAttacked"], "value": ["a"],
                        "stack": [3]}]})") {}

    ActivateEventSpells& casts = rules.get<ActivateEventSpells>();
    Piece unit = rules.unit("plain", "ann", 14, 12);
};

TEST_F(CastGroupTest, CastsEachCardOfAListOnceInItsStrength) {
    auto& lists = rules.get<ExecuteSpellsFromList>();
    // The two a cards merge at the place of the first. The castle cards below aim by their
    // target_type and not at the unit given: for Ben, friendlyCastle is 20,12.
    EXPECT_EQ(run(lists.execute("ann", unit, {"a", "b", "a"})), "ann:a*2>14,12 ann:b*1>14,12 ");
    EXPECT_EQ(run(lists.execute("ben", unit, {"mine", "theirs"})),
              "ben:mine*1>20,12 ben:theirs*1>12,12 ");
    EXPECT_EQ(run(lists.execute("ann", unit, {})), "");
}

TEST_F(CastGroupTest, TellsWhoeverMayChangeACardBeforeItIsCast) {
    const CastGroup group = casts.getGroup();
    group->count = 3;
    group->instantUpdate = true;
    double told = 0;
    // add calls the handler at once, with the strength as given. The count comes in later, and 3 *
    // 1.5 = 4.5 is cast as 4.
    group->modifyHandler = [&](std::string_view, SpellAction& cast, double multiplier) {
        told = multiplier;
        EXPECT_TRUE(cast.instantUpdate && cast.automatic() && cast.subAction());
    };
    group->add("ann", "a", 1.5, unit);
    EXPECT_EQ(told, 1.5);
    EXPECT_EQ(run(casts.executeAndRelease(group)), "ann:a*4>14,12 ");
}

TEST_F(CastGroupTest, LeavesOutTheCardsOfThoseWhoDiedMeanwhile) {
    effects["b"] = [&] { unit->setHealth(0); };
    for (const bool isChecked : {true, false}) {
        unit->setHealth(5);
        const CastGroup group = casts.getGroup();
        // The last argument is the piece that must still live. b kills it, so with the check on
        // the second card is dropped, while the third, added without such a piece, is cast in both
        // rounds.
        group->add("ann", "b", 1, unit, unit);
        group->add("ann", "a", 1, unit, unit);
        group->add("ann", "a", 2, unit);
        EXPECT_EQ(run(casts.executeAndRelease(group, isChecked)),
                  isChecked ? "ann:b*1>14,12 ann:a*2>14,12 "
                            : "ann:b*1>14,12 ann:a*1>14,12 ann:a*2>14,12 ");
    }
}

TEST_F(CastGroupTest, EndsWithTheMatch) {
    // Loading a match while a is being cast replaces the one the list was started in, so b must
    // not follow.
    effects["a"] = [&] { rules.load(test::matchRecord(), test::matchState()); };
    EXPECT_EQ(run(rules.get<ExecuteSpellsFromList>().execute("ann", unit, {"a", "b"})),
              "ann:a*1>14,12 ");
}

TEST_F(CastGroupTest, SpringsATrapOnce) {
    lay(rules.match().getBuilding("1"), "trap", 2);
    auto& traps = rules.get<SpringTrap>();
    // The strength is the stack laid, 2, and springing uses the trap up.
    EXPECT_EQ(run(traps.execute("ann", "trapOnUnitAttacked", unit)), "ann:a*2>14,12 ");
    EXPECT_EQ(run(traps.execute("ann", "trapOnUnitAttacked", unit)), "");
}

}  // namespace
}  // namespace quill

/*
 * Checks which pieces a card may be aimed at. The first test turns each row of target_type and
 * target_value into a card and compares the full list of targets; the second asks canBeSpellTarget
 * about single pieces while protection, a forbidden id and removal come into play. The answers
 * depend on the state of the pieces, so the board is set up before the first question.
 */
#include <gtest/gtest.h>

#include "rules/play/effects/CombatActionModel.h"
#include "rules/play/targets/SpellTargetStrategy.h"
#include "rules/state/pieces/EffectsModel.h"
#include "tests/support/Rules.h"

namespace {

using namespace quill;
using test::Rules;

using Names = std::vector<std::string>;

Names namesOf(const Pieces& pieces) {
    Names names;
    for (const Piece& piece : pieces) names.push_back(piece->owner() + "'s " + piece->name());
    return names;
}

void give(Rules& rules, const Piece& piece, const char* effect) {
    piece->addEffect(rules.get<EffectsModel>().get(effect, "1"), 1);
}

TEST(CardTargets, FollowTheTextsOfTheCard) {
    // A comma joins filters that must all hold: ranged gives the archer and the cannoneer, and
    // stat|move:min:2 leaves just the archer. An unknown filter is ignored, so all four visible
    // units remain.
    const struct {
        const char* type;
        const char* value;
        Names targets;  // for Ann, in the order of the board
    } rows[] = {
        {"unit", "", {"ann's archer", "ann's squire", "ben's cannoneer", "ben's banner_hare"}},
        {"friendlyUnit", "", {"ann's archer", "ann's squire"}},
        {"enemyUnit", "", {"ben's cannoneer", "ben's banner_hare"}},
        {"building", "", {"ann's castle", "ben's castle", "ben's guard_tower"}},
        {"enemySummoned", "", {"ben's cannoneer", "ben's banner_hare", "ben's guard_tower"}},
        {"enemyCastle", "", {"ben's castle"}},
        {"friendlyTarget", "", {"ann's archer", "ann's squire", "ann's castle"}},
        {"unit", "ranged", {"ann's archer", "ben's cannoneer"}},
        {"all", "melee", {"ann's squire", "ben's banner_hare"}},
        {"unit", "damaged", {"ann's squire"}},
        {"friendlyUnit", "attackNotUsed", {"ann's squire"}},
        {"friendlyUnit", "moveNotUsed", {"ann's archer"}},
        {"unit", "frozen", {"ben's banner_hare"}},
        {"enemyUnit", "meleeCast", {"ben's cannoneer"}},
        {"unit", "flank", {"ann's archer", "ann's squire"}},
        {"unit", "surround", {}},
        {"unit", "creatureType|knight:monk", {"ann's squire", "ben's banner_hare"}},
        {"enemyTarget",
         "notCreatureType|knight",
         {"ben's cannoneer", "ben's castle", "ben's guard_tower"}},
        {"unit", "stat|health:max:2", {"ann's archer", "ann's squire", "ben's cannoneer"}},
        {"unit", "stat|attack:min:3", {"ben's banner_hare"}},
        {"unit", "ranged,stat|move:min:2", {"ann's archer"}},
        {"unit", "hasInitiative", {}},
        {"unit",
         "no such filter",
         {"ann's archer", "ann's squire", "ben's cannoneer", "ben's banner_hare"}},
    };
    // The cards have to exist before Rules is built from the content. Type and value joined make a
    // name unique to the row, which the loop at the end builds again to find its card.
    json::array cards;
    for (const auto& row : rows) {
        cards.push_back({{"name", std::string(row.type) + row.value},
                         {"target_type", row.type},
                         {"target_value", row.value}});
    }
    Rules rules(test::gameContentWith({{"Spell", cards}}));
    const Piece archer = rules.unit("archer", "ann", 14, 12);
    const Piece squire = rules.unit("squire", "ann", 15, 12);
    rules.unit("cannoneer", "ben", 16, 12);
    give(rules, rules.unit("banner_hare", "ben", 18, 10), "freeze");
    give(rules, rules.unit("deckhand", "ben", 18, 11), "fog");  // which hides it from Ann's cards
    // Dead but still on the board, so it must be absent from the lists above.
    rules.unit("squire", "ben", 18, 13)->setHealth(0);
    rules.building("guard_tower", "ben", 18, 12);
    // The squire at health 2 answers damaged and health:max:2. As the archer has used its attack
    // and the squire its move, attackNotUsed finds just the squire and moveNotUsed just the
    // archer.
    squire->setHealth(2);
    rules.get<CombatActionModel>().usedAttack(archer->id(), "2");
    rules.get<CombatActionModel>().usedMove(squire->id());

    for (const auto& row : rows) {
        const std::string card = std::string(row.type) + row.value;
        EXPECT_EQ(namesOf(rules.get<SpellTargetStrategy>().getSpellTargets(card, {}, "ann")),
                  row.targets)
            << card;
    }
}

TEST(CardTargets, LeaveOutWhoIsProtectedForbiddenOrGone) {
    Rules rules(test::gameContentWith(test::readObject(R"({
        "Spell": [{"name": "poke", "target_type": "unit"}],
        "Effect": [{"name": "deflecting", "effect": ["deflect"], "value": ["1"]},
                   {"name": "untouchable", "effect": ["spellImmune"], "value": ["1"]}]})")));
    const auto& targets = rules.get<SpellTargetStrategy>();
    const Piece mine = rules.unit("squire", "ann", 14, 12);
    const Piece theirs = rules.unit("squire", "ben", 16, 12);
    // Both pieces get the same effect to show that deflect turns away the other player's cards and
    // not the owner's.
    for (const Piece& piece : {mine, theirs}) give(rules, piece, "deflecting");
    EXPECT_TRUE(targets.canBeSpellTarget("poke", {}, mine, "ann"));
    EXPECT_FALSE(targets.canBeSpellTarget("poke", {}, theirs, "ann"));
    EXPECT_TRUE(targets.canBeSpellTarget("poke", {}, theirs, "ben"));

    const auto rebound = std::make_shared<PlayerSpell>("poke");
    // The ban lives on this one card: the same piece was a valid target for a poke without the
    // mod.
    rebound->mods["forbid_target"] = mine->id();
    EXPECT_FALSE(targets.canBeSpellTarget("poke", rebound, mine, "ann"));

    give(rules, theirs, "untouchable");
    // Ben could aim at this piece before in spite of deflect, so the refusal comes from
    // spellImmune, which holds against the owner too.
    EXPECT_FALSE(targets.canBeSpellTarget("poke", {}, theirs, "ben"));
    // The test's handle outlives the removal, so a piece that is not null may still have left the
    // match and must be refused.
    rules.match().deleteObject(mine);
    EXPECT_FALSE(targets.canBeSpellTarget("poke", {}, mine, "ann"));
}

}  // namespace

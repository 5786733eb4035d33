/*
 * Asks AllowSpellStrategy whether cards may be played, mostly one reason for refusal at a time.
 * The cards asked about are built from their names and put into no hand; what changes between two
 * questions is the board, the gold, the card's price or what the match remembers of earlier
 * events.
 */
#include <gtest/gtest.h>

#include "rules/play/casting/AllowSpellStrategy.h"
#include "rules/play/hand/PlayerResourceModel.h"
#include "rules/play/targets/SpellTargetStrategy.h"
#include "rules/state/match/ModifySpellModel.h"
#include "tests/support/Rules.h"

namespace {

using namespace quill;
using test::Rules;

HandCard card(const char* name) { return std::make_shared<PlayerSpell>(name); }

TEST(CardPermission, NeedsSomethingToActOn) {
    const char* const tables = R"({
        "Spell": [
            {"name": "cold_snap", "target_type": "area", "component": ["freeze_square"]},
            {"name": "thunder", "component": ["strike_centre"]},
            {"name": "tax", "component": ["draw_for_treasure"]},
            {"name": "wake_the_fallen", "target_type": "area", "component": ["summon_fallen"]},
            {"name": "lot", "component": ["strike_anybody"]},
            {"name": "wild", "target_type": "random", "component": ["draw_1"]}],
        "SpellComponent": [
            {"name": "freeze_square", "handler": "EffectSpell", "area": "3",
             "v2TargetOptions": "enemy,units", "value": ["freeze"]},
            {"name": "strike_centre", "handler": "DamageSpell", "area": "3",
             "v2TargetOptions": "enemy,units", "value": ["1"]},
            {"name": "draw_for_treasure", "handler": "DrawCardSpell", "command": "perTreasure"},
            {"name": "summon_fallen", "handler": "SummonSpell", "modifier": ["died_this_turn"]},
            {"name": "strike_anybody", "handler": "DamageSpell",
             "v2TargetOptions": "enemy,units,random", "value": ["1"]}]})";
    // Thunder strikes three by three tiles around the middle, 16,12: the squire at 19,14 is
    // outside, at 17,13 inside. Cold_snap can be aimed, so an enemy in the corner is enough. Tax
    // finds no treasure and wake_the_fallen no dead, wherever the enemy stands.
    const struct {
        const char* card;
        bool alone;        // with the castles alone on the board
        bool withAnEnemy;  // in the corner
        bool inTheMiddle;  // where it is now
    } rows[] = {
        {"ink_blot", false, true, true},
        {"blessing", false, false, false},
        {"squire", true, true, true},
        {"hidden_keg", true, true, true},
        {"cold_snap", false, true, true},
        {"thunder", false, false, true},
        {"lot", false, true, true},
        {"tax", false, false, false},
        {"wake_the_fallen", false, false, false},
        {"wild", false, false, false},
        {"no such card", false, false, false},
    };
    Rules rules(test::gameContentWith(test::readObject(tables)));
    const auto& allow = rules.get<AllowSpellStrategy>();
    for (const auto& row : rows) EXPECT_EQ(allow.hasTargets(card(row.card)), row.alone) << row.card;
    const Piece enemy = rules.unit("squire", "ben", 19, 14);
    for (const auto& row : rows) {
        EXPECT_EQ(allow.hasTargets(card(row.card)), row.withAnEnemy) << row.card;
    }
    // The same piece moves, so the answers differ for no other reason than its place.
    enemy->resetPosition(17, 13);
    for (const auto& row : rows) {
        EXPECT_EQ(allow.hasTargets(card(row.card)), row.inTheMiddle) << row.card;
    }
}

TEST(CardPermission, AsksForWhatTheCardRequires) {
    Rules rules(test::gameContentWith(test::readObject(R"({"Spell": [
        {"name": "two_knights", "restrictions": "requireUnitType|knight|2"},
        {"name": "any_bird", "restrictions": "requireUnitType|bird"},
        {"name": "revenge", "restrictions": "requireSacrificeFromTurn|2"}]})")));
    const auto& allow = rules.get<AllowSpellStrategy>();
    rules.unit("squire", "ann", 14, 12);
    rules.unit("squire", "ben", 16, 12);
    const Piece dead = rules.unit("squire", "ann", 14, 13);
    dead->setHealth(0);
    // Squires count as knights, and two living ones are on the board, but one of them is Ben's.
    // The count takes the player's own living units, so it stands at one until Ann's second squire
    // has health again.
    EXPECT_FALSE(allow.isPassRestrictions(card("two_knights")));
    dead->setHealth(1);
    EXPECT_TRUE(allow.isPassRestrictions(card("two_knights")));
    EXPECT_FALSE(allow.isPassRestrictions(card("any_bird")));

    // A copy of the hand, so taking cards out of the match doesn't disturb the loop. One card
    // stays behind and stands for the one being played.
    const auto hand = rules.match().getSpells("ann");
    EXPECT_TRUE(allow.isPassRestrictions(card("advance_payment")));
    for (std::size_t i = 1; i < hand.size(); ++i) rules.match().removeSpell("ann", hand[i]);
    EXPECT_FALSE(allow.isPassRestrictions(card("advance_payment"))) << "it can't pay for itself";

    rules.state().trackSacrifice("ann");
    EXPECT_FALSE(allow.isPassRestrictions(card("revenge")));
    // The card is refused in the turn of the sacrifice and allowed two turns later.
    rules.state().turnCount += 2;
    EXPECT_TRUE(allow.isPassRestrictions(card("revenge")));
}

TEST(CardPermission, KeepsCardsForWhenTheyDoSomething) {
    Rules rules;
    // Enough gold that the cost is no reason to refuse.
    rules.get<PlayerResourceModel>().setGold("ann", 10);
    const auto& allow = rules.get<AllowSpellStrategy>();
    const Piece enemy = rules.unit("squire", "ben", 16, 12);
    const Piece own = rules.unit("squire", "ann", 14, 12);
    const struct {
        const char* card;
        Refusal refusal;
        std::function<void()> prepare;
    } rows[] = {
        {"echo_of_the_axe", Refusal::CONDITIONS_UNMET,
         [&] { rules.get<ModifySpellModel>().trackAttack(2); }},
        {"proper_wake", Refusal::CONDITIONS_UNMET,
         [&] { rules.get<ModifySpellModel>().trackDeath({own}); }},
        {"ships_biscuit", Refusal::NOBODY_TO_AIM_AT, [&] { own->setHealth(1); }},
        {"erratum", Refusal::NOBODY_TO_AIM_AT, [&] { enemy->setHealth(1); }},
    };
    // The rows share one match, and what prepare() did stays for the later ones. In the second row
    // own is merely recorded as dead, so it is still there to be wounded in the third.
    for (const auto& row : rows) {
        EXPECT_EQ(allow.check(card(row.card)), row.refusal) << row.card;
        row.prepare();
        EXPECT_EQ(allow.check(card(row.card)), std::nullopt) << row.card;
    }
    const auto& tiles = rules.get<SpellTargetStrategy>();
    // Three by three tiles around the enemy at 16,12. Ann's squire at 14,12 is wounded as well but
    // adds none; with its tiles there would be 15.
    EXPECT_EQ(tiles.getAreaTargets("erratum", "ann").count(), 9u) << "all around the wounded";
    rules.give(enemy, "fog");
    EXPECT_EQ(tiles.getAreaTargets("erratum", "ann").count(), 0u) << "it betrays nobody";
}

TEST(CardPermission, AsksForTheGold) {
    Rules rules;  // Ann has 5
    const auto& allow = rules.get<AllowSpellStrategy>();
    EXPECT_TRUE(allow.hasCost(card("press_gang")));
    EXPECT_FALSE(allow.hasCost(card("captain_honk")));
    const HandCard cheaper = card("captain_honk");
    // Captain_honk costs one more than Ann's 5, so a reduction of 1 is just enough.
    cheaper->setMod("reduce_cost", 1);
    EXPECT_TRUE(allow.hasCost(cheaper));
}

TEST(CardPermission, AsksForRoom) {
    Rules rules;
    const auto& allow = rules.get<AllowSpellStrategy>();
    // Four squires leave 16,14 open in their column and the card is still allowed; the fifth
    // closes the column and there is no room, although tiles elsewhere are free.
    for (std::int32_t y = 10; y <= 13; ++y) rules.unit("squire", "ben", 16, y);
    EXPECT_EQ(allow.check(card("book_stack")), std::nullopt);
    rules.unit("squire", "ben", 16, 14);
    EXPECT_EQ(allow.check(card("book_stack")), Refusal::NO_ROOM);
    // Who took a unit back may only fill its tile.
    const Piece gone = rules.unit("squire", "ann", 14, 12);
    // The piece still stands at 14,12, so the one tile left to Ann is taken.
    rules.get<ModifySpellModel>().setReplacementTech("ann", gone);
    EXPECT_EQ(allow.check(card("squire")), Refusal::NO_ROOM);
}

}  // namespace

/*
 * Checks how cards put units and buildings on the board: which tiles they get, what is added to
 * them, what their arrival sets off and whom they push aside. Small tables define the cards, and a
 * helper plays one, waits for the end and lists the pieces with id and tile, so ids and order are
 * compared too. The last test plays the same card in two matches, one for each client, passing the
 * message from the first to the second, and expects equal boards in spite of different delays.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/ObjectifyActions.h"
#include "rules/state/actions/SpellAction.h"
#include "tests/support/Ends.h"
#include "tests/support/Rules.h"
#include "tests/support/SlowScreen.h"

namespace quill {
namespace {

// A card is one component, unless it has more to do. "bomb" hits whomever it is cast at, "burst"
// everybody around.
constexpr const char* TABLES = R"({
    "Map": [{"name": "new_grasslands", "side1_buildable": "12,10|14,14", "side1_spawn": "12,10|13,14",
             "side2_buildable": "18,10|20,14", "side2_spawn": "19,10|20,14"}],
    "Building": [{"name": "castle", "health": 25, "main_base": 1},
                 {"name": "tower", "health": 5, "castOnSummon": ["burst"]}],
    "Unit": [{"name": "imp", "health": 3, "physical_damage": 1, "movement": 2, "max_range": 1},
             {"name": "herald", "health": 3, "castOnSummon": ["call"], "initiative": ["burst"]},
             {"name": "siren", "health": 3, "initiative": ["song"]}],
    "Effect": [{"name": "fog", "effect": ["stealth2"], "value": ["1"], "duration": [9]},
               {"name": "strong", "effect": ["damage"], "value": ["1"], "duration": [9]},
               {"name": "mine", "effect": ["trapOnUnitPlayed"], "value": ["bomb"], "duration": [9]},
               {"name": "welcome", "effect": ["castOnFriendlySummon"], "value": ["bomb"],
                "duration": [9], "charges": [1]}],
    "Spell": [{"name": "imp", "target_type": "area", "target_value": "__unit", "component": ["one"]},
              {"name": "imps", "target_type": "area", "component": ["row"]},
              {"name": "near", "target_type": "area", "component": ["near"]},
              {"name": "tower", "target_type": "area", "component": ["tower"]},
              {"name": "herd", "target_type": "area", "component": ["near", "one", "near"]},
              {"name": "rock", "target_type": "area", "component": ["rock"]},
              {"name": "strangers", "target_type": "area", "component": ["strangers"]},
              {"name": "camp", "target_type": "area", "component": ["tower", "row", "tower"]},
              {"name": "heralds", "target_type": "area", "component": ["heralds"]},
              {"name": "sirens", "target_type": "area", "component": ["sirens"]},
              {"name": "song", "target_type": "target", "component": ["song"]},
              {"name": "call", "target_type": "target", "component": ["near"]},
              {"name": "bomb", "target_type": "unit", "component": ["bomb"]},
              {"name": "burst", "target_type": "target", "component": ["burst"]}],
    "SpellComponent": [
        {"name": "one", "handler": "SummonSpell", "area": "1", "value": ["imp"]},
        {"name": "row", "handler": "SummonSpell", "area": "1x3", "value": ["imp", "strong"]},
        {"name": "near", "handler": "SummonSpell", "command": "auto_summon", "area": "1", "value": ["imp"]},
        {"name": "rock", "handler": "SummonSpell", "command": "obstacle", "area": "1", "value": ["imp"]},
        {"name": "strangers", "handler": "SummonSpell", "command": "__random", "area": "1x3", "value": ["strangers"]},
        {"name": "tower", "handler": "ConstructSpell", "area": "1", "value": ["tower"]},
        {"name": "heralds", "handler": "SummonSpell", "area": "1x3", "value": ["herald"]},
        {"name": "sirens", "handler": "SummonSpell", "area": "1x3", "value": ["siren"]},
        {"name": "song", "handler": "KnockbackSpell", "command": "forward", "area": "everywhere",
         "v2TargetOptions": "enemy,units", "value": ["1"]},
        {"name": "bomb", "handler": "DamageSpell", "command": "true_damage", "area": "1",
         "v2TargetOptions": "friendly,enemy,units", "value": ["2"]},
        {"name": "burst", "handler": "DamageSpell", "command": "true_damage", "area": "3",
         "v2TargetOptions": "friendly,enemy,units,excludePrimary", "value": ["1"]}]})";

/// Plays a card as if it came from a hand, and tells which pieces have joined the castles:
/// "101:14,12".
std::string cast(test::Rules& rules, const char* card, const char* target,
                 std::int32_t multiplier = 0) {
    // Has to exist before the action is sent, so that it can count the end.
    const test::Ends ends(rules);
    const auto action = std::make_shared<SpellAction>("ann", card, target);
    action->multiplier = multiplier;
    rules.send(ActionEvent::DO, action);
    rules.settle();
    EXPECT_EQ(ends.of(action), 1);
    // Errors are gathered by the match and not thrown, so they are turned into test failures here.
    for (const std::string& error : rules.errors) ADD_FAILURE() << error;
    std::string text;
    // The text follows the order of the match's list, which isn't always that of the ids: in the
    // "camp" row the unit 103 comes before the building 101.
    for (const Piece& piece : rules.match().getCombatObjects()) {
        if (piece->name() == "castle") continue;
        text += fmt::format("{}:{},{} ", piece->id(), piece->x(), piece->y());
    }
    return text;
}

TEST(Summon, PutsPiecesWhereThereIsRoom) {
    const struct {
        const char* name;
        const char* card;
        const char* target;
        // This is the action's multiplier. The card "near" makes use of it and looks for free
        // tiles up and down the column: from 14,12 it fills 13, 11 and 14. The column has five
        // tiles and one was taken, so a multiplier of 9 still adds just four imps.
        std::int32_t times;
        // An empty tile here means that nothing is put down beforehand. A piece that is put down
        // takes the id 101, so the summoned ones begin at 102.
        Tile taken;  // by a piece of Ann's
        const char* pieces;
    } rows[] = {
        {"one", "imp", "14,12", 0, {}, "101:14,12 "},
        {"nobody on a taken tile", "imp", "14,12", 0, {14, 12}, "101:14,12 "},
        {"once, though asked twice", "imp", "14,12", 2, {}, "101:14,12 "},
        {"a row with a gap", "imps", "14,12", 0, {14, 12}, "101:14,12 102:14,11 103:14,13 "},
        {"side by side", "near", "20,13", 3, {}, "101:20,13 102:20,14 103:20,11 "},
        {"none in a full column",
         "near",
         "14,12",
         9,
         {14, 10},
         "101:14,10 102:14,12 103:14,13 104:14,11 105:14,14 "},
        {"a building", "tower", "13,12", 0, {}, "101:13,12 "},
        {"two buildings can't share a tile", "camp", "14,10", 0, {}, "103:14,11 101:14,10 "},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        // A new match for each row makes the ids start at 101 again.
        test::Rules rules(TABLES);
        if (row.taken != Tile()) rules.unit("imp", "ann", row.taken.x, row.taken.y);
        EXPECT_EQ(cast(rules, row.card, row.target, row.times), row.pieces);
    }
}

TEST(Summon, GivesUnitsWhatTheCardAddsToThem) {
    test::Rules rules(TABLES);
    // Built by hand and not through cast(), because the action has to carry its own card with a
    // modifier.
    const auto action = std::make_shared<SpellAction>("ann", "imps", "14,10");
    const auto card = std::make_shared<PlayerSpell>("imps");
    card->setMod("gain_health", 2);
    action->setLocalSpell(card);
    rules.send(ActionEvent::DO, action);
    rules.settle();
    const Piece imp = rules.match().getUnits().front();
    EXPECT_TRUE(imp->hasEffectByName("strong"));
    // The table gives an imp 3 health and the card's modifier adds 2.
    EXPECT_EQ(imp->health(), 5);

    cast(rules, "rock", "16,12");
    // The newest unit is at the end of the list. The obstacle belongs to nobody's side, although
    // Ann played the card.
    EXPECT_EQ(rules.match().getUnits().back()->owner(), "npc");
}

TEST(Summon, TakesTheNamesThatTheServerHasDealt) {
    test::Rules rules(TABLES);
    // The key is the value of the card's component, and the names under it take the place of a
    // random choice.
    rules.state().getSpecialCards()["strangers"] = {"herald", "imp"};
    cast(rules, "strangers", "14,12");
    std::string names;
    for (const Piece& unit : rules.match().getUnits()) names += unit->name() + " ";
    // Two units come from the dealt names and the third from the herald, whose arrival casts a
    // card that summons an imp.
    EXPECT_EQ(names, "herald imp imp ") << "the herald calls the second one";
}

TEST(Summon, MakesRoomWhereAHiddenEnemyStands) {
    const struct {
        const char* name;
        std::int32_t taken;  // columns of the row, from the enemy's home on
        Tile goesTo;
        std::int32_t health;
    } rows[] = {
        {"toward its home", 0, {15, 12}, 3},
        {"past others", 3, {18, 12}, 3},
        {"the other way", 5, {13, 12}, 3},
        {"nowhere", 6, {14, 12}, 0},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        test::Rules rules(TABLES);
        const Piece enemy = rules.unit("imp", "ben", 14, 12);
        // The fog hides the enemy, so Ann's card may be aimed at a tile that is in fact taken.
        rules.give(enemy, "fog");
        for (std::int32_t i = 0; i < row.taken; ++i) {
            // Fills 15 to 19 first and then 13. With three taken the enemy goes to 18, with five
            // it has to turn back to 13, and with six no tile is left and it dies where it stands.
            rules.unit("imp", "ann", i < 5 ? 15 + i : 13, 12);
        }
        cast(rules, "imp", "14,12");
        EXPECT_EQ(enemy->tile(), row.goesTo);
        EXPECT_EQ(enemy->health(), row.health);
        // The new imp gets the tile in each case, even when the enemy had no way out.
        EXPECT_EQ(rules.match().getUnits().back()->tile(), (Tile{14, 12}));
    }
}

TEST(Summon, LetsNobodyBePulledToWhereTheNextUnitWillStand) {
    test::Rules rules(TABLES);
    rules.unit("imp", "ben", 15, 12);
    // Each siren's song moves enemies by one tile. Ben's imp on 15,12 has to stay there, because
    // 14,12 is meant for the second siren even while the first one sings.
    EXPECT_EQ(cast(rules, "sirens", "14,12"), "101:15,12 102:14,11 103:14,12 104:14,13 ");
}

TEST(Summon, SetsOffWhatWaitedForTheUnit) {
    test::Rules rules(TABLES);
    const Piece own = rules.match().getExistingCombatObject("1");
    const Piece enemy = rules.match().getExistingCombatObject("2");
    rules.give(enemy, "mine");
    cast(rules, "imp", "14,12");
    const Piece first = rules.match().getUnits().back();
    // The bomb of the mine does 2 true damage to an imp with 3 health.
    EXPECT_EQ(first->health(), 1) << "the mine was for the first one";
    EXPECT_FALSE(enemy->hasEffectByName("mine"));

    rules.give(own, "welcome");
    cast(rules, "imp", "14,13");
    // Again 3 less 2, but this time the effect sits on Ann's own castle and answers a friendly
    // arrival.
    EXPECT_EQ(rules.match().getUnits().back()->health(), 1);
    EXPECT_FALSE(own->hasEffectByName("welcome")) << "its only charge is spent";
    cast(rules, "imp", "14,14");
    // Mine and welcome are both gone, so the third imp keeps its full health.
    EXPECT_EQ(rules.match().getUnits().back()->health(), 3);
}

std::string boardOf(test::Rules& rules) {
    // The summonId is part of the comparison, so two clients that have dealt a different number of
    // ids differ even if their pieces look alike.
    const json::object state = rules.state().save();
    return json::serialize(
        json::array{state.at("units"), state.at("buildings"), state.at("summonId")});
}

/// The other client gets the card's message as it was when the first steps were done.
TEST(Summon, IsTheSameOnBothClientsHoweverSlowTheirScreensAre) {
    for (const char* card : {"imp", "imps", "herd", "camp", "heralds"}) {
        for (const double delay : {0, 1, 2}) {
            SCOPED_TRACE(fmt::format("{} with {} s", card, delay));
            test::Rules ann(TABLES, test::slowScreen(delay, 7));
            // The delays run against each other, 0 with 2, 1 with 1 and 2 with 0, so each side is
            // once the slower one.
            test::Rules ben(TABLES, test::slowScreen(2 - delay, 8));
            ben.sit("ben");
            // So that the herd finds just enough room.
            for (test::Rules* match : {&ann, &ben}) {
                // Both matches need the same pieces in the same order, or the ids would differ
                // before the card is played.
                match->unit("imp", "ben", 14, 10);
                match->unit("imp", "ben", 14, 11);
            }
            json::object message;
            const platform::Lifetime life;
            ann.get<FastEventBus>().listen(ActionEvent::BEGUN, life, [&](const Action& action) {
                // Cards that set off others, such as "heralds", begin further actions inside the
                // first. Without this test the last of them would overwrite the message.
                if (!action->subAction()) message = ObjectifyActions::objectify(*action);
            });
            cast(ann, card, "14,12", 2);
            // Starts out empty and gets its content from the message, so Ben's match knows of the
            // card just what was sent.
            const auto relayed = std::make_shared<SpellAction>();
            relayed->load(message);
            // Set by hand to the same number that cast() gave Ann's action, so that both sides
            // play the card equally often.
            relayed->multiplier = 2;
            ben.send(ActionEvent::PLAY_FROM_REALTIME, relayed);
            ben.settle();
            // Two castles and two imps were there before. Without this check a card that did
            // nothing on either side would pass as equal.
            EXPECT_GT(ann.match().getCombatObjects().size(), 4u);
            EXPECT_EQ(boardOf(ben), boardOf(ann));
        }
    }
}

}  // namespace
}  // namespace quill

/*
 * Plays whole attacks on a small crowded board and looks at what they leave behind. Battle sets up
 * the pieces, sends an attack as an action and lets the rules settle, after which health and
 * places are read as one line of text each. The later tests compare the saved state instead: once
 * between a plain run and runs with a slow screen, and once after the match was replaced halfway
 * through an attack. Because effects stay on the pieces between attacks, table rows each take a
 * new Battle.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "rules/play/effects/CombatActionModel.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/BoardActions.h"
#include "tests/support/Effects.h"
#include "tests/support/Rules.h"
#include "tests/support/SlowScreen.h"

namespace quill {
namespace {

// "bolt" takes one point of health from whomever it is cast at.
constexpr const char* TABLES = R"({
    "Map": [{"name": "new_grasslands", "side1_buildable": "12,10|14,14", "side1_spawn": "12,10|13,14",
             "side2_buildable": "18,10|20,14", "side2_spawn": "19,10|20,14", "mid_spawn": "16,10|16,14",
             "teleport_spawn": "14,10|18,14"}],
    "Effect": [{"name": "resolve", "effect": ["resolve"], "value": ["1"], "duration": [9]}],
    "Building": [{"name": "castle", "health": 25, "main_base": 1}],
    "Unit": [{"name": "fighter", "health": 9, "physical_damage": 3, "max_range": 1, "action_count": 1, "movement_count": 1},
             {"name": "thief", "health": 9, "physical_damage": 3, "max_range": 1, "lifesteal": 1},
             {"name": "angler", "health": 9, "physical_damage": 1, "max_range": 3, "drag": 200}],
    "Spell": [{"name": "bolt", "target_type": "unit_or_building", "component": ["bolt"]},
              {"name": "home", "target_type": "unit_or_building", "component": ["home"]}],
    "SpellComponent": [{"name": "bolt", "handler": "DamageSpell", "command": "true_damage", "area": "1",
                        "v2TargetOptions": "friendly,enemy,units,buildings,castle", "value": ["1"]},
                       {"name": "home", "handler": "ReturnToHandSpell", "area": "1",
                        "v2TargetOptions": "friendly,units"}]})";

// Adds a GameConfig table with one row, in which the named rule is 1. The inner pair of braces is
// a key with its value, so what is pushed is an object and not a list.
json::object tablesWith(const char* rule) {
    json::object tables = test::readObject(TABLES);
    tables["GameConfig"].emplace_array().push_back({{rule, 1}});
    return tables;
}

/// Ann's unit attacks Ben's beside it. Around them stand three more of Ben's and one of Ann's:
///
///         12 13 14 15 16
///     11            d
///     12      c  A  T  b
///     13            a  e
struct Battle {
    // The rule has to be known here, since it goes into the tables from which the rules are built;
    // effects can be laid on the pieces afterwards.
    explicit Battle(const char* kind = "fighter", const test::Rules::Furnish& furnish = {},
                    const char* rule = "")
        : rules(tablesWith(rule), furnish) {
        attacker = rules.unit(kind, "ann", 14, 12);
        target = rules.unit("fighter", "ben", 15, 12);
        // This order is the one in which health() and places() print them after the bar, and by
        // which other tests pick them: others[1] stands behind the target at 16,12 and others[3]
        // above it at 15,11.
        others = {rules.unit("fighter", "ann", 15, 13), rules.unit("fighter", "ben", 16, 12),
                  rules.unit("fighter", "ben", 13, 12), rules.unit("fighter", "ben", 15, 11),
                  rules.unit("fighter", "ben", 16, 13)};
    }
    // Returns only after the rules have settled, so strikes, cards and pushes are done when a test
    // reads the board. It can be called again for a further attack by the same pieces.
    void attack() {
        rules.send(ActionEvent::DO,
                   std::make_shared<AttackAction>("ann", attacker->id(), target->id()));
        rules.settle();
        // The message is put together only when the check fails, so front() isn't called on an
        // empty list.
        EXPECT_TRUE(rules.errors.empty()) << rules.errors.front();
        // The flag must be down again once the attack is over, or the next one would start with it
        // set.
        EXPECT_FALSE(rules.match().castOnDeathHandled);
    }
    // Attacker and target come before the bar, the five others behind it: "6 6 | 9 9 9 9 9" after
    // a plain exchange.
    std::string health() const {
        std::string text = fmt::format("{} {} |", attacker->health(), target->health());
        for (const Piece& piece : others) text += fmt::format(" {}", piece->health());
        return text;
    }

    std::string places() const {
        std::string text = fmt::format("{} {} |", place(attacker), place(target));
        for (const Piece& piece : others) text += " " + place(piece);
        return text;
    }
    static std::string place(const Piece& piece) {
        return fmt::format("{},{}", piece->x(), piece->y());
    }

    // Declared before the pieces, so it outlives them: members are destroyed in reverse order.
    test::Rules rules;
    Piece attacker, target;
    Pieces others;
};

// Fighters have 9 health and strike for 3, so "damage 6" makes exactly the 9 that kill. Splash
// works on the strike: "aoe 2" costs the enemies around the target 3 * 2 = 6 each, while the
// target itself loses 3 and Ann's own unit nothing. Pierce isn't an amount of damage, as 9 and 1
// both cost the piece behind 3. Each bolt takes 1 more: with "extraCombo 2" the attacker loses 3
// to the strike back and 3 to three bolts, which leaves 3.
TEST(Attack, LeavesHealthByWhatThePiecesCanDo) {
    const struct {
        const char* name;
        const char* attacker;
        const char* target;
        const char* health;
    } rows[] = {
        {"both strike", "", "", "6 6 | 9 9 9 9 9"},
        {"the killed strike back", "damage 6", "", "6 0 | 9 9 9 9 9"},
        {"but not when they are slower", "damage 6 first_strike 1", "", "9 0 | 9 9 9 9 9"},
        {"the slower strikes second", "last_strike 1", "damage 3", "3 6 | 9 9 9 9 9"},
        {"if it still lives", "last_strike 1", "damage 6", "0 9 | 9 9 9 9 9"},
        {"both first is neither", "damage 6 first_strike 1", "first_strike 1", "6 0 | 9 9 9 9 9"},
        {"no strike back", "", "no_retaliate 1", "9 6 | 9 9 9 9 9"},
        {"hurts itself", "backlash 2", "", "4 6 | 9 9 9 9 9"},
        {"saved by its resolve", "damage 6", "resolve 1", "6 1 | 9 9 9 9 9"},
        {"all around the target", "aoe 2", "", "6 6 | 9 3 9 3 3"},
        {"with a fixed damage", "explosive_flat 1", "", "6 6 | 9 8 9 8 8"},
        {"all around itself", "whirlwind 1", "", "6 6 | 9 9 6 6 9"},
        {"behind the target", "pierce 9", "", "6 6 | 9 6 9 9 9"},
        {"a strike back is plain", "", "whirlwind 1", "6 6 | 9 9 9 9 9"},
        {"a card for the attacker", "onHit bolt", "", "5 6 | 9 9 9 9 9"},
        {"before the attack", "beforeHit bolt", "", "5 6 | 9 9 9 9 9"},
        {"which may send it home", "beforeHit home", "", "9 9 | 9 9 9 9 9"},
        {"one for the target", "onHitOnTarget bolt", "", "6 5 | 9 9 9 9 9"},
        {"not after its death", "castOnNotKill bolt damage 6", "", "6 0 | 9 9 9 9 9"},
        {"for a kill", "castOnKill bolt damage 6", "", "5 0 | 9 9 9 9 9"},
        {"combos, again and again", "combo bolt extraCombo 2", "", "3 6 | 9 9 9 9 9"},
        {"for everybody who is damaged", "castSpellOnDamaged bolt pierce 1", "", "6 5 | 9 5 9 9 9"},
        {"from those who are damaged", "", "castSpellOnAttacker bolt", "5 6 | 9 9 9 9 9"},
        {"for those who are damaged", "", "castSpellOnSelfAfterAttack bolt", "6 5 | 9 9 9 9 9"},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        Battle battle;
        // Either side may carry effects, since what the target has decides about the strike back
        // and about cards cast in answer.
        test::lay(battle.attacker, row.attacker);
        test::lay(battle.target, row.target);
        battle.attack();
        EXPECT_EQ(battle.health(), row.health);
    }
}

// A push needs a free tile: with "knockback 1" the target stays at 15 because 16 is taken. With
// pierce the piece behind is struck too and moves first, from 16 to 18, after which the target can
// go from 15 to 17. Whirlwind pushes the piece at 15,11 to 15,10, straight up and not along the
// slant, whereas thunder shifts everybody it strikes one column to the right, even with "knockback
// 3".
TEST(Attack, PushesAndPulls) {
    const struct {
        const char* name;
        const char* rule;
        const char* attacker;
        const char* target;
        const char* places;
    } rows[] = {
        {"nobody", "", "", "", "14,12 15,12 | 15,13 16,12 13,12 15,11 16,13"},
        {"against somebody who stays", "", "knockback 1", "",
         "14,12 15,12 | 15,13 16,12 13,12 15,11 16,13"},
        {"those in front make room", "", "knockback 2 pierce 1", "",
         "14,12 17,12 | 15,13 18,12 13,12 15,11 16,13"},
        {"the immune stay", "", "knockback 2 pierce 1", "knockback_immune 1",
         "14,12 15,12 | 15,13 18,12 13,12 15,11 16,13"},
        {"each away from the attacker", "", "knockback 1 whirlwind 1", "",
         "14,12 15,12 | 15,13 16,12 13,12 15,10 16,13"},
        {"thunder, all in one direction", "", "thunder 1 knockback 3", "",
         "14,12 16,12 | 15,13 17,12 13,12 16,11 17,13"},
        {"a strike back doesn't push", "", "", "knockback 1 whirlwind 1",
         "14,12 15,12 | 15,13 16,12 13,12 15,11 16,13"},
        {"or does", "abilityOnCounter", "", "knockback 1 whirlwind 1",
         "14,12 15,12 | 15,14 16,12 13,12 15,11 16,13"},
        {"not with the first strike", "knockbackFirstStrikeExclude",
         "first_strike 1 knockback 2 pierce 1", "", "14,12 15,12 | 15,13 16,12 13,12 15,11 16,13"},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        // A rule such as "abilityOnCounter" is the same for the whole match, so it is passed in
        // here and not laid on a piece.
        Battle battle("fighter", {}, row.rule);
        test::lay(battle.attacker, row.attacker);
        test::lay(battle.target, row.target);
        battle.attack();
        EXPECT_EQ(battle.places(), row.places);
    }
}

TEST(Attack, PullsTheTargetIntoAFreeTile) {
    Battle battle;
    // Only the handle changes. The fighter that Battle placed at 14,12 stays on the board.
    battle.attacker = battle.rules.unit("angler", "ann", 18, 11);
    // The enemy at 15,11, in the angler's row and three columns away, which is as far as the
    // angler reaches. The attacks bring it to 16, then to 17, where the third leaves it because 18
    // is the angler's own tile.
    battle.target = battle.others[3];
    battle.attack();
    EXPECT_EQ(Battle::place(battle.target), "16,11");
    battle.attack();
    battle.attack();
    EXPECT_EQ(Battle::place(battle.target), "17,11") << "no further than beside its attacker";
    // Stands diagonally to the angler at 18,11, so the pull along the row ends at 18,10, directly
    // above it.
    battle.target = battle.rules.unit("fighter", "ben", 17, 10);
    battle.attack();
    EXPECT_EQ(Battle::place(battle.target), "18,10") << "along its row when it stands on a slant";
}

// All that an attack can set off at once.
TEST(Attack, LeavesTheSameBoardWithAScreenThatTakesItsTime) {
    // Both kinds of run go through this one function, so that the screen is the only thing in
    // which they differ. It returns the whole saved state, which also shows differences that
    // health and places would not.
    const auto fight = [](const char* first, const test::Rules::Furnish& furnish) {
        Battle battle("thief", furnish);
        test::lay(battle.attacker,
                  "aoe 1 pierce 2 knockback 1 backlash 1 onHit bolt onHitOnTarget bolt "
                  "goldOnHitEnemy 3 castSpellOnDamaged bolt combo bolt");
        test::lay(battle.attacker, first);
        test::lay(battle.target, "castSpellOnAttacker bolt castOnDeath bolt resolve 1");
        test::lay(battle.others[1], "castOnDeath bolt castSpellOnSelfAfterAttack bolt");
        // Set after the effects, and low enough for deaths to happen in the middle of the fight:
        // the piece behind the target has just the 3 that a thief's strike takes.
        battle.others[1]->setHealth(3);
        battle.target->setHealth(4);
        battle.attacker->setHealth(7);
        // Repeated so that whatever one attack leaves behind enters into the next.
        for (int i = 0; i < 3; ++i) battle.attack();
        return json::serialize(battle.rules.state().save());
    };
    for (const char* first : {"", "first_strike 1", "last_strike 1"}) {
        SCOPED_TRACE(first);
        // The measure for the seeds below: the same fight without a slow screen. It is made anew
        // for each order of strikes, as that order changes the outcome.
        const std::string board = fight(first, {});
        for (unsigned seed = 1; seed <= 10; ++seed) {
            EXPECT_EQ(fight(first, test::slowScreen(1, seed)), board);
        }
    }
}

// The match is replaced at 40 different moments, from 0 to 9.75 seconds into an attack, to catch
// whatever step is under way. A quarter has an exact binary value, so the steps add up without
// drift.
TEST(Attack, EndsWithTheMatchInWhichItBegan) {
    for (double seconds = 0; seconds < 10; seconds += 0.25) {
        Battle battle("thief", test::slowScreen(1));
        // Saved before the effects are laid, so any trace of them or of the attack's gold in the
        // final state shows up as a difference.
        const std::string before = json::serialize(battle.rules.state().save());
        test::lay(battle.attacker, "knockback 1 onHit bolt goldOnHitEnemy 5");
        // Sent by hand because attack() would settle the rules and leave nothing to interrupt.
        battle.rules.send(ActionEvent::DO, std::make_shared<AttackAction>(
                                               "ann", battle.attacker->id(), battle.target->id()));
        battle.rules.tweener.advance(seconds);
        battle.rules.load(test::matchRecord(), test::readObject(before));
        // Gives leftovers of the old attack their chance to run; none of them may touch the match
        // that was just loaded.
        battle.rules.settle();
        EXPECT_EQ(json::serialize(battle.rules.state().save()), before) << seconds;
    }
}

}  // namespace
}  // namespace quill

/*
 * Checks which cards are cast around a death and in what order. strike() records damage in a
 * DamageGroup and applies it, die() passes that record to CastOnDeath, and the Casts base writes
 * down what follows. CastBeforeDeath needs damage that has not been applied yet, so its test fills
 * the group by hand.
 */
#include "rules/play/triggers/CastBeforeDeath.h"
#include "rules/play/triggers/CastOnDamageDealt.h"
#include "rules/play/triggers/CastOnDeath.h"
#include "rules/state/match/ModifySpellModel.h"
#include "tests/rules/play/triggers/Casts.h"

namespace quill {
namespace {

class DeathTest : public test::Casts {
protected:
    DeathTest()
        : Casts(R"({
            "Unit": [{"name": "plain", "health": 5, "spell_display": "card"},
                     {"name": "heir", "health": 5, "last_will": ["will", "will"]},
                     {"name": "knight", "health": 5, "victory_rush": "rush"},
                     {"name": "crow", "health": 5, "last_will_proc": "caw"}],
            "Building": [{"name": "castle", "health": 25, "main_base": 1},
                         {"name": "hut", "health": 5}],
            "Spell": [{"name": "card", "cost": 1}],
            "Effect": [
                {"name": "gasp", "effect": ["castBeforeDeath"], "value": ["gasp"], "duration": [9]},
                {"name": "curse", "effect": ["castOnDeath"], "value": ["curse"], "duration": [9]},
                {"name": "glory", "effect": ["victory_rush"], "value": ["glory"], "duration": [9]},
                {"name": "new", "effect": ["obstacle_sickness"], "value": ["1"], "duration": [9]},
                {"name": "trap", "effect": ["trapOnUnitDestroyed"], "value": ["trap"]},
                {"name": "rage", "effect": ["castOnAnyUnitDamaged"], "value": ["rage"],
                 "duration": [9], "stack": [5]}]})") {}

    /// Damages the pieces by 5 and keeps the record of it.
    DamageGroupPtr strike(const Pieces& pieces) {
        const auto damage = std::make_shared<DamageGroup>();
        for (const Piece& piece : pieces) {
            // Armour is left alone here. The units of the tables have 5 health, so one strike
            // brings them to 0.
            damage->add(piece, 5);
            piece->setHealth(piece->health() - 5);
        }
        return damage;
    }
    std::string die(const Pieces& pieces, CastOnDeath::Options options = {}) {
        return run(rules.get<CastOnDeath>().execute(strike(pieces), options));
    }
};

TEST_F(DeathTest, LetsTheDoomedActBeforeTheyDie) {
    const Piece doomed = rules.unit("plain", "ann", 14, 12);
    const Piece saved = rules.unit("plain", "ben", 15, 12);
    const Piece armored = rules.unit("plain", "ben", 16, 12);
    // 5 damage uses up 5 health, but 5 health and 1 armour outlast it, so the armoured unit
    // doesn't gasp. The later group with isPastArmor set ignores that point, and then it does.
    armored->armor = 1;
    const auto damage = std::make_shared<DamageGroup>();
    for (const Piece& piece : {doomed, saved, armored}) {
        lay(piece, "gasp");
        damage->add(piece, 5);
    }
    effects["gasp"] = [&] { rules.match().deleteObject(saved); };
    EXPECT_EQ(run(rules.get<CastBeforeDeath>().execute(damage)),
              "ann:gasp*1>14,12 ben:gasp*1>15,12 ");
    // Three pieces were added and the gasp deleted one of them.
    EXPECT_EQ(damage->qualifyingLength(), 2) << "who has left the board takes no damage";

    const auto poison = std::make_shared<DamageGroup>();
    poison->isPastArmor = true;
    poison->add(armored, 5);
    EXPECT_EQ(run(rules.get<CastBeforeDeath>().execute(poison)), "ben:gasp*1>16,12 ");
}

TEST_F(DeathTest, CastsWhatADeathSetsOffInOrder) {
    const Piece knight = rules.unit("knight", "ann", 13, 12);
    const Piece heir = rules.unit("heir", "ben", 14, 12);
    rules.unit("crow", "ann", 12, 10);
    lay(knight, "glory");
    lay(heir, "curse");
    lay(rules.match().getBuilding("2"), "trap");
    // The slayer comes first, with its own victory_rush and then that of its effect; next the
    // effect and the last will of the dead, then the crow's answer to that will, and the trap on
    // Ben's castle at the end.
    EXPECT_EQ(die({heir}, {.slayedByInstance = knight}),
              "ann:rush*1>13,12 ann:glory*1>13,12 ben:curse*1>14,12 ben:will*2>14,12 "
              "ann:caw*1>12,10 ben:trap*1>14,12 ");
}

TEST_F(DeathTest, KnowsWhoseDeathSetsNothingOff) {
    // The crow stands by in each row and stays silent, as no last will is cast. With 1 armour
    // left, a unit at health 0 does not count as dead.
    const struct {
        const char* name;
        const char* piece;
        const char* owner;
        const char* effect;
        std::int32_t armor;
        CastOnDeath::Options options;
        const char* casts;
    } rows[] = {
        {"a death without last will", "plain", "ann", "curse", 0, {}, "ann:curse*1>14,12 "},
        {"its last will suppressed", "heir", "ann", "curse", 0, {true, {}}, "ann:curse*1>14,12 "},
        {"just built", "heir", "ann", "new", 0, {}, ""},
        {"armour counts", "heir", "ann", "curse", 1, {}, ""},
        {"a trap in the enemy's turn", "plain", "ben", "glory", 0, {}, "ben:trap*1>14,12 "},
    };
    rules.unit("crow", "ann", 12, 10);
    for (const auto& row : rows) {
        // Both castles hold a trap in each row, yet just Ben's springs, and just when his unit
        // dies.
        lay(rules.match().getBuilding("1"), "trap");
        lay(rules.match().getBuilding("2"), "trap");
        const Piece piece = rules.unit(row.piece, row.owner, 14, 12);
        lay(piece, row.effect);
        piece->armor = row.armor;
        EXPECT_EQ(die({piece}, row.options), row.casts) << row.name;
        // Frees 14,12 for the piece of the next row.
        rules.match().deleteObject(piece);
    }
    // Of the units used here, just plain has a spell_display, whose card costs 1. Two of them
    // died, and the first was Ann's.
    EXPECT_EQ(rules.get<ModifySpellModel>().getDeathCountForCurrentPlayer(), 1)
        << "Ann lost one unit that cost gold";
}

TEST_F(DeathTest, HappensOnceInAnAttack) {
    const Piece heir = rules.unit("heir", "ann", 14, 12);
    // While this holds a value, a death once handled is not handled again; after reset() the same
    // dead heir casts its will anew.
    rules.match().castOnDeathHandled.emplace();
    EXPECT_EQ(die({heir}), "ann:will*2>14,12 ");
    EXPECT_EQ(run(rules.get<CastOnDeath>().onTargetsDead({heir}, {})), "");
    rules.match().castOnDeathHandled.reset();
    EXPECT_EQ(run(rules.get<CastOnDeath>().onTargetsDead({heir}, {})), "ann:will*2>14,12 ");
}

TEST_F(DeathTest, EnragesForEachDamagedUnit) {
    const Piece berserk = rules.unit("plain", "ben", 14, 12);
    const Piece other = rules.unit("plain", "ann", 15, 12);
    const Piece hut = rules.building("hut", "ann", 13, 12);
    lay(berserk, "rage", 2);
    auto& trigger = rules.get<CastOnDamageDealt>();
    EXPECT_EQ(run(trigger.execute(strike({hut}))), "");
    // Stack 2 times two damaged units gives 4. The unit with the rage counts itself, though it is
    // at health 0, and the hut adds nothing.
    EXPECT_EQ(run(trigger.execute(strike({hut, berserk, other}))), "ben:rage*4>14,12 ");
}

}  // namespace
}  // namespace quill

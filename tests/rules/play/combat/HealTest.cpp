/*
 * Checks whom a healer may choose, how much a heal gives back, and what the regeneration at the
 * start of a turn does. A heal is sent as an ordinary attack action aimed at a friend, and it uses
 * up an action just as a strike would. Patients have 10 health at most, and the tests lower it so
 * that there is something to restore; the numbers in the tables are health after the rules have
 * settled.
 */
#include <gtest/gtest.h>

#include "rules/play/combat/HealTargetStrategy.h"
#include "rules/play/effects/CombatActionModel.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/actions/TurnActions.h"
#include "tests/support/Effects.h"
#include "tests/support/Ends.h"
#include "tests/support/Rules.h"

namespace quill {
namespace {

// A monk that heals 3, and a patient with 10 health.
constexpr const char* TABLES = R"({
    "Building": [{"name": "castle", "health": 25, "main_base": 1}],
    "Effect": [{"name": "gift", "effect": ["max_health"], "value": ["1"], "duration": [9]},
               {"name": "joy", "effect": ["damage"], "value": ["1"], "duration": [9]}],
    "Unit": [{"name": "monk", "health": 5, "heal": 3, "max_range": 2, "action_count": 1,
              "movement_count": 1, "movement": 2},
             {"name": "abbot", "health": 5, "heal": 3, "max_range": 2, "action_count": 1,
              "special": ["preHealBuff", "healingBuff"], "special_value": ["gift", "joy"]},
             {"name": "patient", "health": 10, "max_range": 1}]})";

// The monk heals over two tiles and moves two, so the patient at 18 comes within reach only from
// 16. The enemy at 14,11 and the friend with no health left must stay out of every answer.
TEST(Heal, ReachesFriendsWhomItHelps) {
    test::Rules rules(TABLES);
    const Piece monk = rules.unit("monk", "ann", 14, 12);
    const Piece near = rules.unit("patient", "ann", 15, 13);
    const Piece far = rules.unit("patient", "ann", 18, 12);
    const Piece hale = rules.unit("patient", "ann", 14, 13);
    for (const Piece& patient : {near, far}) patient->setHealth(5);
    rules.unit("patient", "ben", 14, 11);
    rules.unit("patient", "ann", 13, 12)->setHealth(0);
    const auto& heals = rules.get<HealTargetStrategy>();
    EXPECT_EQ(heals.all(monk), Pieces{near})
        << "neither itself nor the castle, nor who lacks nothing";
    EXPECT_EQ(heals.all(monk, true), (Pieces{near, far}));
    // A patient has no heal of its own, so it finds nobody although wounded friends are near.
    EXPECT_EQ(heals.all(near), Pieces());
    // The unhurt patient becomes a target because the wounded one stands beside it and would get a
    // share.
    test::lay(monk, "aoeHeal 0.5");
    EXPECT_EQ(heals.all(monk), (Pieces{near, hale})) << "a heal of his reaches those around";
}

// A share of half is rounded up: 3 * 0.5 = 1.5 gives the neighbour 2. Factors on the patient are
// cut in turn: 3 halved is 1.5, cut to 1, and doubled is 2, so 5 becomes 7 and not 8. A reduction
// beyond the whole heal takes no health away. The abbot's gift raises the limit to 11 before the
// heal fills it.
TEST(Heal, GivesBackWhatIsMissing) {
    const struct {
        const char* name;
        const char* healer;
        const char* healerEffects;
        const char* patientEffects;
        std::int32_t health;
        std::int32_t healed;
        std::int32_t neighbour;  // after it began with 5
    } rows[] = {
        {"all that it can", "monk", "", "", 5, 8, 5},
        {"no more than is missing", "monk", "", "", 8, 10, 5},
        {"friends around get their share", "monk", "aoeHeal 0.5", "", 5, 8, 7},
        {"cut after each factor", "monk", "", "reduce_healing 0.5 healMulti 2", 5, 7, 5},
        {"nothing at all", "monk", "", "reduce_healing 2", 5, 5, 5},
        {"gifts come first", "abbot", "", "", 9, 11, 5},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        test::Rules rules(TABLES);
        // Made before the action is sent, so that its end is noted.
        const test::Ends ends(rules);
        const Piece healer = rules.unit(row.healer, "ann", 14, 12);
        const Piece patient = rules.unit("patient", "ann", 15, 12);
        const Piece neighbour = rules.unit("patient", "ann", 16, 13);
        test::lay(healer, row.healerEffects);
        test::lay(patient, row.patientEffects);
        // Follows the effects, so the row's number holds whatever they did to health.
        patient->setHealth(row.health);
        neighbour->setHealth(5);
        const auto action = std::make_shared<AttackAction>("ann", healer->id(), patient->id());
        rules.send(ActionEvent::DO, action);
        rules.settle();
        EXPECT_EQ(patient->health(), row.healed);
        EXPECT_EQ(neighbour->health(), row.neighbour);
        // Exactly one end, even when the heal restored nothing or was shared with a neighbour.
        EXPECT_EQ(ends.of(action), 1);
        EXPECT_EQ(rules.get<CombatActionModel>().getActionCount(healer->id()), 1);
        EXPECT_EQ(patient->hasEffectByName("joy"), std::string_view(row.healer) == "abbot");
    }
}

// Regeneration of 1.5 gives back 1, and 1 reduced by half still gives back 1. The limit works both
// ways: 9 rises only to 10, and 12 comes down to 10. When "max_health -10" takes the limit away
// entirely, health stays as it was.
TEST(HealthRegen, HealsTheUnitsOfWhoseTurnBegins) {
    const struct {
        const char* effects;
        std::int32_t health;
        std::int32_t healed;
    } rows[] = {
        {"", 3, 3},
        {"healthRegen 1.5", 3, 4},
        {"healthRegen 1 reduce_healing 0.5", 3, 4},
        {"healthRegen 2 healMulti 2", 3, 7},
        {"healthRegen 2 reduce_healing 1", 3, 3},
        {"healthRegen 2", 9, 10},
        {"healthRegen 2", 12, 10},
        {"healthRegen 2 max_health -10", 3, 3},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.effects);
        test::Rules rules(TABLES);
        const test::Ends ends(rules);
        const Piece unit = rules.unit("patient", "ann", 14, 12);
        // Ben's unit carries the same effects and the same health, so it would change too if the
        // owner were not looked at.
        const Piece other = rules.unit("patient", "ben", 15, 12);
        for (const Piece& piece : {unit, other}) {
            test::lay(piece, row.effects);
            piece->setHealth(row.health);
        }
        const auto action = std::make_shared<HealthRegenAction>("ann");
        rules.send(ActionEvent::PLAY_FROM_REALTIME, action);
        rules.settle();
        EXPECT_EQ(unit->health(), row.healed);
        EXPECT_EQ(other->health(), row.health);
        // An action that changes nobody's health is skipped and not completed; one that lowers
        // health to the limit counts as a change.
        EXPECT_EQ((row.healed == row.health ? ends.skipped : ends.complete).size(), 1u);
    }
}

}  // namespace
}  // namespace quill

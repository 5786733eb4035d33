// Measures what the computer opponent does all the time: asking for everything on the board just
// after something on it has changed, and trying out an attack and a card.

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <functional>

#include "rules/play/casting/AllowSpellStrategy.h"
#include "rules/play/combat/AttackTargetStrategy.h"
#include "rules/play/combat/HealTargetStrategy.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/movement/Pathing.h"
#include "rules/play/targets/SpellTargetStrategy.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/actions/SpellAction.h"
#include "tests/support/Rules.h"

namespace quill {
namespace {

constexpr int ROUNDS = 2000;

constexpr const char* KINDS[] = {"range",  "movement", "armor",      "armor_multi", "resist",
                                 "damage", "attack",   "max_health", "haste",       "dot"};

// Ten effects that change attributes, and two auras with one each.
json::object tables() {
    // Works on an object of its own, so the effects are added to the usual content only for the
    // rules built from it.
    json::object tables = test::gameContent();
    json::array& effects = tables["Effect"].as_array();
    for (const char* kind : KINDS) {
        // fill() gives the effects by these names, so the prefix must be the same there.
        effects.push_back({{"name", std::string("bench_") + kind},
                           {"effect", {kind}},
                           {"value", {"1"}},
                           {"duration", {9}},
                           {"stack", {3}}});
    }
    for (const char* aura : {"aura_friendly", "aura_enemy"}) {
        // An aura's value is the name of another effect, here the bench_damage added by the loop
        // above.
        effects.push_back({{"name", std::string("bench_") + aura},
                           {"effect", {aura}},
                           {"value", {"bench_damage"}},
                           {"duration", {9}}});
    }
    return tables;
}

/// Puts a unit on one tile of `step`, and leaves two tiles to the duellists.
void fill(test::Rules& rules, std::int32_t step) {
    for (std::int32_t tile = 0; tile < 45; ++tile) {
        // The 45 tiles are nine columns of five: tile 17 is x = 12 + 3 = 15 and y = 10 + 2 = 12.
        const std::int32_t x = 12 + tile / 5;
        const std::int32_t y = 10 + tile % 5;
        const bool isCastle = y == 12 && (x == 12 || x == 20);
        const bool isDuel = y == 11 && (x == 15 || x == 16);
        // Two tiles are kept for the castles and two for the duellists, whom measureAll has
        // already placed. A step of 1 thus adds 45 - 4 = 41 units. A step of 4 picks twelve tiles,
        // of which tile 16 belongs to a duellist, so it adds 11.
        if (isCastle || isDuel || tile % step != 0) continue;
        rules.unit(tile % 3 ? "squire" : "captain_honk", x < 16 ? "ann" : "ben", x, y);
    }
    // Goes over all combat objects and not only the new units, so the duellists also carry the ten
    // effects and both auras.
    for (const Piece& piece : rules.match().getCombatObjects()) {
        for (const char* kind : KINDS) rules.give(piece, fmt::format("bench_{}", kind).c_str());
        rules.give(piece, "bench_aura_friendly");
        rules.give(piece, "bench_aura_enemy");
    }
}

std::int64_t askAll(test::Rules& rules) {
    const auto& attributes = rules.get<AttributeProvider>();
    // The answers are added up and printed in the end, so that no question can be optimized away.
    std::int64_t sum = 0;
    for (const Piece& piece : rules.match().getCombatObjects()) {
        sum += attributes.range(piece) + attributes.minRange(piece) + attributes.movement(piece) +
               attributes.attackCount(piece) + attributes.movementCount(piece) +
               attributes.armor(piece) + attributes.resist(piece) + attributes.maxHealth(piece) +
               attributes.maxArmor(piece) + attributes.attackDamage(piece);
    }
    return sum;
}

/// Where the units of the player whose turn it is can go, and whom they can attack or heal.
std::int64_t findChoices(test::Rules& rules) {
    std::size_t sum = 0;
    for (const Piece& unit : rules.match().getUnits()) {
        // Only Ann's units are asked, but the pieces of both sides are on the board as obstacles
        // and targets.
        if (unit->owner() != "ann") continue;
        sum += rules.get<Pathing>().getValidMovement(unit).getTiles().size();
        sum += rules.get<AttackTargetStrategy>().all(unit, true).size();
        sum += rules.get<HealTargetStrategy>().all(unit, true).size();
    }
    return static_cast<std::int64_t>(sum);
}

/// Whether and where Ann can play the cards of a full hand.
std::int64_t findCardTargets(test::Rules& rules) {
    const auto& allow = rules.get<AllowSpellStrategy>();
    const auto& targets = rules.get<SpellTargetStrategy>();
    std::size_t sum = 0;
    for (const char* name : {"squire", "archer", "guard_tower", "blessing", "hold_the_margin",
                             "press_gang", "scraping_knife", "ink_blot", "terrible_honk"}) {
        const auto card = std::make_shared<PlayerSpell>(name);
        // A card that is forbidden or has no target adds nothing, and its targets aren't searched
        // for.
        if (!allow.isPassRestrictions(card) || !allow.hasTargets(card)) continue;
        // Area cards answer with a set of tiles to be counted, the others with a list of targets,
        // so the type has to be known first.
        sum += targets.getTargetInfo(name).type == SpellTargetInfo::TYPE_AREA
                   ? targets.getAreaTargets(name, "ann").count()
                   : targets.getSpellTargets(name, card, "ann").size();
    }
    return static_cast<std::int64_t>(sum);
}

// Settling is part of the action, so its consequences are timed with it and don't spill over into
// the next round.
void act(test::Rules& rules, const Action& action) {
    rules.send(ActionEvent::DO, action);
    rules.settle();
}

void measure(const char* name, test::Rules& rules,
             const std::function<std::int64_t(test::Rules&)>& work) {
    using Clock = std::chrono::steady_clock;
    std::vector<double> times;
    std::int64_t sum = 0;
    for (int round = 0; round < ROUNDS; ++round) {
        // Reports a change before each round and outside the timed span, so that every round asks
        // about a board that has just changed.
        rules.state().boardChanged();
        const auto begin = Clock::now();
        sum += work(rules);
        times.push_back(std::chrono::duration<double, std::milli>(Clock::now() - begin).count());
    }
    std::ranges::sort(times);
    // The times are in order by now, so the first is the best, and place 1000 of 2000 is the
    // typical one. The sum is the mean answer of a round: if it differs between two builds, they
    // didn't do the same work.
    fmt::print("  {:<16} {:.3f} ms at best, {:.3f} ms typically (sum {})\n", name, times.front(),
               times[times.size() / 2], sum / ROUNDS);
}

void measureAll(std::int32_t step) {
    test::Rules rules(tables());
    // The duellists come before fill(), which leaves their tiles free. They stand side by side, at
    // x 15 and 16 of the same row, so that one can attack the other.
    const Piece attacker = rules.unit("squire", "ann", 15, 11);
    const Piece target = rules.unit("squire", "ben", 16, 11);
    fill(rules, step);
    fmt::print("{} pieces\n", rules.match().getCombatObjects().size());
    // The three questions come before the attack and the card, because those two change the board
    // that the questions are about.
    measure("all attributes", rules, askAll);
    measure("all choices", rules, findChoices);
    measure("a hand of cards", rules, findCardTargets);
    measure("an attack", rules, [&](test::Rules&) {
        // Both get their health back each round, so that damage doesn't add up over the 2000
        // attacks. The difference from 1000 is then the damage of a single attack.
        for (const Piece& piece : {attacker, target}) piece->setHealth(1000);
        act(rules, std::make_shared<AttackAction>("ann", attacker->id(), target->id()));
        return 1000 - target->health();
    });
    measure("a card for all", rules, [&](test::Rules&) {
        act(rules, std::make_shared<SpellAction>("ann", "hold_the_margin", "16.5,12.5"));
        // The number of effects on the attacker is the answer, so the printed sum tells whether
        // the card reached it.
        return attacker->getRawEffects().size();
    });
}

}  // namespace
}  // namespace quill

int main() {
    // First a board with a unit on every free tile, then one with a unit on about every fourth.
    quill::measureAll(1);
    quill::measureAll(4);
}

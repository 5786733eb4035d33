/*
 * Runs two clients with a made-up set of cards and requires that their saved states stay equal.
 * One client plays random wishes, and a listener catches each action as data at the moment it
 * begins; the other builds its own action from that data and plays it to the end. Turn ends go to
 * both directly, with one set of chance values. The states are compared after each exchanged
 * action and each turn, and the errors that either client gathered are checked last.
 */
#include <gtest/gtest.h>

#include "rules/play/hand/PlayerResourceModel.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/ActionTypeMap.h"
#include "rules/state/actions/ObjectifyActions.h"
#include "tests/support/RandomPlayer.h"
#include "tests/support/Rules.h"
#include "tests/support/SlowScreen.h"

namespace {

using namespace quill;

/// Cards with what the game's own ones don't do yet, most of all with chance.
constexpr const char* WILD_CARDS = R"({
    "GameConfig": [{"spellsDrawnPerTurn": 3}],
    "Spell": [
        {"name": "wild_storm", "component": ["storm", "storm", "gust"]},
        {"name": "wild_guard", "component": ["guards", "more_guards", "guards"]},
        {"name": "wild_burst", "target_type": "enemyUnit", "component": ["burst", "mourn"]},
        {"name": "wild_chain", "target_type": "enemyTarget", "component": ["chain", "again"]},
        {"name": "wild_curse", "target_type": "enemyUnit", "component": ["confuse", "dwindle"]},
        {"name": "wild_wave", "component": ["home", "forget"]},
        {"name": "wild_form", "target_type": "friendlyUnit", "component": ["swell", "flip"]},
        {"name": "wild_turn", "target_type": "unit", "component": ["become", "cleanse"]},
        {"name": "wild_will", "component": ["any_last_will", "plunder"]},
        {"name": "wild_sale", "discard": 1, "component": ["draw_2"]},
        {"name": "wild_skip", "target_type": "enemyUnit", "rebound": 1, "component": ["scratch"]},
        {"name": "wild_skip_rebound", "target_type": "enemyUnit", "component": ["scratch"]},
        {"name": "wild_lair", "target_type": "area", "target_value": "__companion",
         "unitOrBuildingDisplay": "hedgehog", "component": ["hedgehogs"],
         "unitType_component": ["beast,strengthen_all"], "faction_component": ["pirates,plunder"]}],
    "SpellComponent": [
        {"name": "storm", "handler": "DamageSpell", "targets": "random", "value": ["3"]},
        {"name": "gust", "handler": "KnockbackSpell", "area": "everywhere",
         "v2TargetOptions": "enemy,units,random_area", "value": ["2"]},
        {"name": "guards", "handler": "SummonSpell", "command": "auto_summon", "value": ["squire"]},
        {"name": "more_guards", "handler": "SummonSpell", "command": "auto_summon",
         "value": ["powder_goose", "fog"]},
        {"name": "burst", "handler": "DamageSpell", "area": "3", "command": "true_damage",
         "v2TargetOptions": "enemy,friendly,units,buildings", "value": ["4"]},
        {"name": "mourn", "handler": "ReplaceCardSpell", "command": "onKill", "value": ["priest"]},
        {"name": "chain", "handler": "DamageSpell", "area": "chain",
         "v2TargetOptions": "enemy,units,buildings", "value": ["2"]},
        {"name": "again", "handler": "HealSpell", "v2TargetOptions": "previous_list", "value": ["1"]},
        {"name": "confuse", "handler": "EffectSpell", "v2TargetOptions": "enemy,units",
         "value": ["confusion"]},
        {"name": "dwindle", "handler": "EffectSpell", "command": "to_attack",
         "v2TargetOptions": "enemy,units", "value": ["1"]},
        {"name": "home", "handler": "ReturnToHandSpell", "area": "everywhere",
         "v2TargetOptions": "enemy,friendly,units,random_area", "value": ["reduce_cost|1"]},
        {"name": "forget", "handler": "DiscardSpell", "command": "enemy"},
        {"name": "swell", "handler": "EffectSpell", "command": "to_max_health",
         "v2TargetOptions": "friendly,units", "value": ["6"]},
        {"name": "flip", "handler": "EffectSpell", "command": "__flip_attack_health",
         "v2TargetOptions": "friendly,units"},
        {"name": "become", "handler": "TransformSpell", "v2TargetOptions": "enemy,friendly,units",
         "value": ["hedgehog"]},
        {"name": "cleanse", "handler": "RemoveEffectSpell",
         "v2TargetOptions": "enemy,friendly,units"},
        {"name": "strengthen_all", "handler": "EffectSpell", "area": "everywhere",
         "v2TargetOptions": "friendly,units,creatureType:beast", "value": ["blessed"]},
        {"name": "any_last_will", "handler": "TriggerSpell", "area": "everywhere",
         "v2TargetOptions": "enemy,friendly,units", "value": ["other_last_will"]},
        {"name": "plunder", "handler": "ResourceSpell", "value": ["2"]},
        {"name": "scratch", "handler": "DamageSpell", "v2TargetOptions": "enemy,units",
         "value": ["2"]},
        {"name": "hedgehogs", "handler": "SummonSpell", "area": "3", "value": ["hedgehog"]}],
    "Effect": [{"name": "confusion", "effect": ["randomSpells"], "value": ["1"], "duration": [3]}]})";

/// Both players draw only such cards, and some that give them units.
json::object wildMatch(platform::Random& random) {
    // Four ordinary cards join the 13 wild ones, so each draw picks one of 17 names with equal
    // chance, and a name can come up many times in one deck.
    json::array names = {"squire", "powder_goose", "call_to_arms", "brewery"};
    const json::object tables = test::readObject(WILD_CARDS);
    // The names are read from the same tables that become the rules, so a card added to WILD_CARDS
    // gets into the decks by itself. A component gets into play only if some card names it.
    for (const json::value& card : tables.at("Spell").as_array()) names.push_back(card.at("name"));
    json::object state = test::matchState();
    // emplace_array throws away what the list held before, so no deck of the usual test state is
    // left beside these two.
    json::array& decks = state["spellList"].emplace_array();
    for (const char* player : {"ann", "ben"}) {
        json::array deck;
        while (deck.size() < 60) deck.push_back(names[random.below(names.size())]);
        // Each deck has 60 cards with its owner's name beside it. Both come from one generator, so
        // a change to the names or to the size of Ann's deck changes Ben's as well.
        decks.push_back({{"owner", player}, {"spells", deck}});
    }
    return state;
}

/// Both have screens that take their time. What one does goes to the other in the moment in which
/// it is sent, when not all of it is decided.
TEST(TwoClients, DoTheSameWithAllThatCardsCanDo) {
    // The seed is fixed, so the decks are the same in each run and a failure can be repeated.
    platform::Random random(1);
    // Both clients get the same content. What the cards do is spread over several tables:
    // wild_storm, for example, names the component storm twice and then gust, and storm takes
    // random targets, so both clients have to agree on two choices in a row.
    const json::object content = test::gameContentWith(test::readObject(WILD_CARDS));
    // The screens get the seeds 1 and 2, so the two clients needn't keep the same time. The state
    // must not depend on how long a screen takes.
    test::Rules here(content, test::slowScreen(1, 1));
    test::Rules there(content, test::slowScreen(1, 2));
    const json::object state = wildMatch(random);
    for (test::Rules* match : {&here, &there}) match->load(test::matchRecord(), state);

    // Stands before the lifetime of the listener that writes to it, so it is destroyed after that
    // lifetime has ended.
    json::object sent;
    platform::Lifetime life;
    here.get<FastEventBus>().listen(ActionEvent::BEGUN, life, [&](const Action& action) {
        // An action can set off others, which begin while it is still running. Without this check
        // one of them would overwrite the message, and the other client would load its data into
        // an action of the wrong type.
        if (!action->subAction()) sent = ObjectifyActions::objectify(*action);
    });
    test::RandomPlayer whim(here, 1);
    for (int turn = 0; turn < 60 && here.victor().empty(); ++turn) {
        const std::string player = here.match().currentTurn();
        for (test::Rules* match : {&here, &there}) {
            // Both clients must get the same gold, as it is changed outside of any action and
            // wouldn't reach the other one by itself.
            match->get<PlayerResourceModel>().setGold(player, 12);
        }
        for (int wishes = 0; wishes < 12; ++wishes) {
            const Action wish = whim.wish(player);
            // A wish may be missing or refused. It still counts as one of the twelve, but nothing
            // is sent and there is nothing to compare.
            if (!wish || !here.play(wish)) continue;
            // The type is taken from the wish and the data from what the listener caught during
            // play, so play has to come first.
            const Action received = ActionTypeMap::get(wish->type());
            received->load(sent);
            there.send(ActionEvent::PLAY_FROM_REALTIME, received);
            // Sending only starts the action on a slow screen; the state can be compared once
            // everything that waits has run.
            there.settle();
            // An unequal state ends the test at once, since all that follows would differ too. The
            // message shows the action after which it happened.
            ASSERT_EQ(there.state().save(), here.state().save()) << json::serialize(sent);
        }
        // Drawn once for both. Two calls would draw different values, and the clients would part
        // at the end of the turn.
        const json::object chance = whim.chance();
        for (test::Rules* match : {&here, &there}) match->endTurn(player, chance);
        ASSERT_EQ(there.state().save(), here.state().save()) << "after turn " << turn;
    }
    // Comparing with an empty list, rather than asking whether it is empty, prints the errors
    // themselves on failure.
    EXPECT_EQ(here.errors, std::vector<std::string>());
    EXPECT_EQ(there.errors, std::vector<std::string>());
}

}  // namespace

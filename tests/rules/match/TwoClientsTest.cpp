/*
 * Plays random matches on one set of rules and repeats each accepted action on a second set, to
 * see that both reach the same board. Whim looks at the first match alone and proposes actions;
 * those that it accepts are turned into JSON as they begin, rebuilt by receive() and played in the
 * second. The chance at the end of a turn is drawn once and handed to both. The saved states are
 * compared as text after each action and each turn, so a difference shows up with the message or
 * turn that it followed.
 */
#include <gtest/gtest.h>

#include "controller/bus/MenuEvent.h"
#include "core/game/gameplay/actions/ActionEvent.h"
#include "core/game/gameplay/actions/ActionTypeMap.h"
#include "core/game/gameplay/actions/BoardActions.h"
#include "core/game/gameplay/actions/ObjectifyActions.h"
#include "core/game/gameplay/actions/SpellAction.h"
#include "core/game/gameplay/actions/movement/Pathing.h"
#include "core/game/gameplay/combat/AttackTargetStrategy.h"
#include "core/game/gameplay/combat/HealTargetStrategy.h"
#include "core/game/gameplay/combat/RangeStrategy.h"
#include "core/game/gameplay/resource/PlayerResourceModel.h"
#include "core/game/gameplay/spells/PlayerSpells.h"
#include "core/game/gameplay/spells/play/PlayerSpellInterface.h"
#include "tests/support/Rules.h"
#include "tests/support/SlowScreen.h"

namespace {

using namespace client;

/// Players who do whatever comes to their mind, as long as the rules allow it.
class Whim {
public:
    Whim(test::Rules& match, std::uint64_t seed) : match_(match), random_(seed) {}

    /// None when the first idea is no good.
    Action think(const std::string& player) {
        // The drop validator in playCard() is given no player, so the side whose turn it is has to
        // be seated before an idea is formed.
        match_.sit(player);
        const Pieces units = match_.match().getUnits();
        // An empty board has to lead to a card, because pick() would give a null unit and the next
        // check would read its owner. With units there, cards and units get about half of the
        // ideas each.
        if (units.empty() || random_.below(2) == 0) return playCard(player);
        const Piece unit = pick(units);
        if (unit->owner() != player || unit->isDead()) return nullptr;
        // Both picks are null when their list is empty. A friendly target goes before an enemy
        // one, and either way the idea travels as an AttackAction.
        const Piece friendly = pick(match_.get<HealTargetStrategy>().all(unit));
        const Piece enemy = pick(match_.get<AttackTargetStrategy>().all(unit));
        if (const Piece target = friendly ? friendly : enemy) {
            return std::make_shared<AttackAction>(player, unit->id(), target->id());
        }
        return advance(player, unit);
    }

    // Each id is drawn anew from all pieces, so one piece can come up several times, and the same
    // list serves as enemies and as targets. Without pieces the ids stay empty, while the nine
    // places, from 1 to 9, are filled all the same.
    json::object dealChance() {
        json::array ids, places;
        for (int i = 0; i < 9; ++i) {
            if (const Piece piece = pick(match_.match().getCombatObjects())) {
                ids.push_back(json::string(piece->id()));
            }
            places.push_back(1 + random_.below(9));
        }
        return {{"randomEnemyList", ids}, {"randomTargets", ids}, {"randomCardList", places}};
    }

private:
    template <class Value>
    Value pick(const std::vector<Value>& values) {
        // An empty list must not reach below(0). The caller gets a default value instead, which is
        // null for pieces and cards and so tells that nothing was there.
        return values.empty() ? Value() : values[random_.below(values.size())];
    }

    Action playCard(const std::string& player) {
        const HandCard card = pick(match_.match().getSpells(player));
        if (!card) return nullptr;
        // Columns 12 to 20 and rows 10 to 14: draws of 4 and 2 give the tile 16,12. Braces
        // evaluate from left to right, so x is drawn before y and a seed leads to the same tiles
        // whatever the compiler.
        const Tile tile{12 + std::int32_t(random_.below(9)), 10 + std::int32_t(random_.below(5))};
        const std::string target =
            match_.get<PlayerSpellInterface>().playFromDropValidator(card, tile, false);
        if (target.empty()) return nullptr;
        const auto action = std::make_shared<SpellAction>(player, card->name, target, card);
        // This card asks for a discard in WILD_CARDS. The hand holds at least the card itself, so
        // the price is not null, but it may be that very card; whether such a play counts is left
        // to the match.
        if (card->name == "wild_sale") {
            const HandCard price = pick(match_.match().getSpells(player));
            action->spellData.discard = {{.id = price->id, .name = price->name}};
        }
        return action;
    }

    /// Toward the other side, and at whoever stands there.
    Action advance(const std::string& player, const Piece& unit) {
        const auto reach = match_.get<Pathing>().getValidMovement(unit);
        const Tile first = pick(reach.getTiles()), second = pick(reach.getTiles());
        // Ann heads for higher x, Ben for lower, and the better of two random tiles is taken. With
        // first.x 14 and second.x 16 the comparison is true: for Ann that gives second, 16, and
        // for Ben first, 14.
        const Tile to = (first.x < second.x) == (player == "ann") ? second : first;
        const TileList path = reach.getPath(to.x, to.y);
        const Piece target = pick(match_.match().getCombatObjects());
        // A target more than one step from the end of the path is given up, and the unit just
        // walks.
        if (RangeStrategy::getRangeDistanceByPoints(to, target->tile()) > 1) {
            return std::make_shared<MovementAction>(player, unit->id(), path);
        }
        return std::make_shared<MoveAndAttackAction>(player, unit->id(), path, target->id());
    }

    test::Rules& match_;
    platform::Random random_;
};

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

/// Both players hold all cards, in an order of their own.
json::object longMatch(platform::Random& random) {
    json::object state = test::matchState();
    json::array& decks = state["spellList"].emplace_array();
    for (const char* player : {"ann", "ben"}) {
        // The 43 names are 31 of the game's own and 12 from WILD_CARDS. Its wild_skip_rebound
        // isn't dealt, as it goes with the rebound of wild_skip.
        std::vector<const char*> cards = {
            "powder_goose",  "blessing",        "terrible_honk", "squire",       "page_turn",
            "hidden_keg",    "priest",          "call_to_arms",  "press_gang",   "magpie",
            "ink_blot",      "fog_gull",        "bookworm",      "guard_tower",  "wet_ink",
            "banner_hare",   "broadside",       "cannoneer",     "dread_snail",  "scraping_knife",
            "captain_honk",  "hold_the_margin", "griffon",       "second_draft", "brewery",
            "shield_knight", "hedgehog",        "lancer",        "scriptorium",  "sworn_brother",
            "snail_corsair", "wild_storm",      "wild_guard",    "wild_burst",   "wild_chain",
            "wild_curse",    "wild_wave",       "wild_form",     "wild_turn",    "wild_will",
            "wild_sale",     "wild_skip",       "wild_lair"};
        json::array deck;
        // Draws without putting back, so each name lands in the deck once. The name has to be read
        // before erase(), which makes the iterator invalid.
        while (!cards.empty()) {
            const auto next = cards.begin() + random.below(cards.size());
            deck.push_back(json::string(*next));
            cards.erase(next);
        }
        decks.push_back({{"owner", player}, {"spells", deck}});
    }
    return state;
}

void receive(test::Rules& match, const json::object& message) {
    const Action action = ActionTypeMap::get(std::string(message.at("type").as_string()));
    action->load(message);
    match.send(ActionEvent::PLAY_FROM_REALTIME, action);
    // Without this the board would be compared while the action is still running.
    match.settle();
}

std::string describe(test::Rules& match) { return json::serialize(match.state().save()); }

/// What one client does goes to the other in the moment in which it would be sent, which shows it
/// with pictures that take their time.
TEST(TwoClients, ComeToTheSameBoardWhateverThePlayersDo) {
    for (std::uint64_t seed = 1; seed <= 3; ++seed) {
        const json::object content = test::gameContentWith(test::readObject(WILD_CARDS));
        // The screens differ in their seed alone, 1 and 1001 in the first round, and the boards
        // have to agree whatever that changes in the pictures.
        test::Rules here(content, test::slowScreen(1, seed));
        test::Rules there(content, test::slowScreen(1, seed + 1000));
        platform::Random random(seed);
        const json::object state = longMatch(random);
        for (test::Rules* match : {&here, &there}) match->load(test::matchRecord(), state);
        std::string sent;
        platform::Lifetime life;
        here.get<FastEventBus>().listen(ActionEvent::BEGUN, life, [&](const Action& action) {
            // Actions that follow from another are left out because the second match works them
            // out itself, and the end of a turn because it is called on both matches below.
            if (!action->subAction() && action->type() != "endTurn") {
                sent = json::serialize(ObjectifyActions::objectify(*action));
            }
        });
        for (test::Rules* match : {&here, &there}) {
            match->get<FastEventBus>().listen(LOG_ERROR, life, [&](const LoggedError& error) {
                ADD_FAILURE() << "seed " << seed << ": " << error.message;
            });
        }
        Whim whim(here, seed);
        for (int turn = 0; turn < 150 && here.victor().empty(); ++turn) {
            const std::string player = here.match().currentTurn();
            for (test::Rules* match : {&here, &there}) {
                // Both matches need the same gold, or a card paid for in one could be refused in
                // the other.
                match->get<PlayerResourceModel>().setGold(player, 12);
            }
            for (int idea = 0; idea < 30; ++idea) {
                const Action action = whim.think(player);
                // A refused idea must not go further: sent could still hold the message of an
                // earlier action, which would then be played a second time.
                if (!action || !here.play(action)) continue;
                receive(there, test::readObject(sent));
                ASSERT_EQ(describe(there), describe(here)) << "seed " << seed << ", " << sent;
            }
            // Drawn before either match ends the turn, since separate draws would give the two
            // different luck.
            const json::object chance = whim.dealChance();
            for (test::Rules* match : {&here, &there}) match->endTurn(player, chance);
            ASSERT_EQ(describe(there), describe(here)) << "seed " << seed << ", turn " << turn;
        }
        // A match that used up its 150 turns without a winner fails too, or the way to a victory
        // could go untested unnoticed.
        EXPECT_FALSE(here.victor().empty());
    }
}

}  // namespace

/*
 * Plays whole matches in one go, for measuring decks and players. The constructor begins a match
 * from a seed, lets both sides keep their offered cards and deals the first lists of chance.
 * playOut then hands the match to one player function after the other, deals for the next turn and
 * ends the current one, until somebody wins or the limit is reached. The player functions here are
 * the planning computer, a random one and a greedy one. When the match is watched, a witness of
 * the board before each step tells which deeds to note.
 */
#include "labs/match/QuickMatch.h"

#include <algorithm>
#include <atomic>
#include <thread>

#include "rules/play/combat/AttackDamageStrategy.h"
#include "rules/play/hand/PlayerResourceModel.h"
#include "rules/play/orders/LoadSupportContext.h"
#include "rules/state/actions/ActionTypeMap.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/pieces/RangeStrategy.h"
#include "server/content/Chance.h"
#include "server/matches/ComputerPlayer.h"
#include "server/matches/NewMatch.h"
#include "tests/support/RandomPlayer.h"
#include "tests/support/Rules.h"

namespace lab {

using namespace quill;

namespace {

constexpr const char* VERSION = "1";
constexpr const char* PLAYERS[] = {"first", "second"};
// A match that gets this far counts as won by nobody.
constexpr std::int32_t LONGEST_MATCH = 200;  // turns
constexpr int LONGEST_TURN = 40;             // actions
// Tries, not successes: a refused or empty wish uses one up as well.
constexpr int RANDOM_WISHES = 12;
constexpr int THREADS = 4;

/// Everybody keeps the cards that are offered.
void keepOffers(const json::object& tables, json::object& state) {
    for (json::value& entry : state["spellHand"].get_array()) {
        json::object& hand = entry.get_object();
        json::array cards;
        for (const json::value& name :
             state["startingPicks"].at(hand["owner"].get_string()).get_array()) {
            // Each card goes to the front with the next number, so the offers A, B, C become C
            // with 3, B with 2 and A with 1.
            cards.insert(cards.begin(), json::object{{"id", cards.size() + 1}, {"name", name}});
        }
        if (hand["owner"] == PLAYERS[1]) server::addBalanceCard(tables, cards);
        // Counts the balance card too, and has to be read before the cards are moved away.
        hand["idCounter"] = cards.size();
        hand["cardHandWithData"] = std::move(cards);
    }
    state["startingPicks"] = json::object();
}

}  // namespace

// Builds new content with each call, so callers fetch it once and give the pointer to all their
// matches.
SharedContent loadContent() {
    return std::make_shared<Content>(std::make_shared<const json::object>(test::gameContent()));
}

QuickMatch::QuickMatch(const SharedContent& shared, const server::Deck& firstDeck,
                       const server::Deck& secondDeck, std::uint64_t seed)
    : HeadlessMatch(VERSION, shared), content(shared), chance(seed) {
    const std::array<server::Player, 2> players = {
        server::Player{.id = PLAYERS[0], .teams = firstDeck.teams, .cards = firstDeck.cards},
        server::Player{.id = PLAYERS[1], .teams = secondDeck.teams, .cards = secondDeck.cards}};
    server::BeginState start =
        server::beginMatch("m", VERSION, *shared->tables(), {}, players, chance);
    // Changes the saved state, so it has to happen before that is loaded.
    keepOffers(*shared->tables(), start.state);
    record = std::move(start.record);
    record.gameState = "main";
    load(record.save(), start.state);
    // deal() fills the lists of the turn after the one it is given. With a turn count of 1 it gets
    // 0 and fills those of turn 1, which must be there before the match begins.
    deal(state().turnCount - 1);
    begin();
}

void QuickMatch::deal(std::int32_t ofTurn) {
    wire::TurnChance lists = server::dealLists(state(), chance);
    state().getRandomTargets() = std::move(lists.randomTargets);
    state().getRandomEnemyList(ofTurn + 1) = std::move(lists.randomEnemyList);
    state().getRandomCardList(ofTurn + 1) = std::move(lists.randomCardList);
}

int QuickMatch::playOut(const Player& first, const Player& second) {
    while (victor().empty() && state().turnCount < LONGEST_MATCH) {
        const std::string player = match().currentTurn();
        (player == PLAYERS[0] ? first : second)(*this, player);
        // Someone who wins in their own turn leaves no turn to end.
        if (!victor().empty()) break;
        // Taken before dealing and ending the turn, so that what the end of the turn brings about
        // is noted as well, with no action to go with it.
        const std::optional<server::Witness> before = watch();
        deal(state().turnCount);
        endTurn(player);
        if (before) note(*before, player, nullptr);
    }
    return victor() == PLAYERS[0] ? 0 : victor() == PLAYERS[1] ? 1 : -1;
}

std::optional<server::Witness> QuickMatch::watch() {
    return isWatched ? std::optional<server::Witness>(*this) : std::nullopt;
}

bool QuickMatch::act(const std::string& id, const Action& wish) {
    const std::optional<server::Witness> before = watch();
    // A refused wish leaves no deeds behind. Players that call play() directly, as the two simple
    // ones below do, have just the ends of their turns noted.
    if (!play(wish)) return false;
    if (before) note(*before, id, wish.get());
    return true;
}

void QuickMatch::note(const server::Witness& before, const std::string& id, const IAction* action) {
    std::ranges::move(before.deedsOf(id, action), std::back_inserter(deeds[id]));
}

void Computer::operator()(QuickMatch& match, const std::string& id) {
    double used = 0;
    for (bool isOver = false; !isOver && match.victor().empty();) {
        const server::Situation situation{match.record, match.state().save(),
                                          match.get<LoadSupportContext>().save(), id};
        // All plans of a turn share one allowance: of 0.03 seconds, a first plan that took 0.01
        // leaves 0.02 for the next.
        server::Planner::Skill now = skill;
        now.seconds -= used;
        const server::Plan plan = server::Planner(situation, match.content, now, weights).plan();
        used += plan.seconds;
        isOver = plan.isWhole;
        for (const json::object& action : plan.actions) {
            const Action wish = ActionTypeMap::get(toPlainText(action.at("type")));
            wish->load(action);
            if (!match.victor().empty()) break;
            if (match.act(id, wish)) {
                const std::string card = toPlainText(platform::member(action, "spell"));
                if (!card.empty()) played.insert(card);
                continue;
            }
            // There was something that it couldn't see.
            ++refused;
            // The rest of the plan was made for another board, so it is dropped. If earlier
            // actions went through, the computer plans again from the board as it is now, even if
            // the plan was whole. If the very first was refused, the turn ends, since a new plan
            // would start from the same board.
            isOver = &action == &plan.actions.front();
            break;
        }
    }
    seconds += used;
    longest = std::max(longest, used);
    if (match.victor().empty()) idleGold += match.get<PlayerResourceModel>().getGold(id);
    ++turns;
}

void playAnything(QuickMatch& match, const std::string& id) {
    // Seeded from the match's own chance, so the same match brings the same wishes.
    test::RandomPlayer dice(match, match.chance.below(1000000));
    for (int i = 0; i < RANDOM_WISHES && match.victor().empty(); ++i) {
        if (const Action wish = dice.wish(id)) match.play(wish);
    }
}

void playSingleAttacks(QuickMatch& match, const std::string& id) {
    const auto& damage = match.get<AttackDamageStrategy>();
    for (int i = 0; i < LONGEST_TURN && match.victor().empty(); ++i) {
        const Piece castle =
            match.get<GetMainBase>().findByOwner(match.match().getCurrentOpponent(id));
        // Any attack beats any card, and cards beat walks. A strike for 4 that kills gets 1000 + 4
        // + 5 = 1009, and one for 6 on a castle that survives 1000 + 6 + 1 = 1007. Damage beyond
        // the target's health doesn't count. A walk from distance 5 to 3 gets 2.
        const auto rate = [&](const server::Choice& choice) -> double {
            const Piece actor = match.match().getExistingCombatObject(choice.piece);
            const Piece target = match.match().getExistingCombatObject(choice.target);
            if (!choice.card.empty()) {
                return 100 + match.get<SpellModel>().getSpell(choice.card, VERSION)->cost +
                       match.chance.uniform();
            }
            if (!target) {
                const int now = RangeStrategy::getRangeDistance(actor, castle);
                const int then =
                    RangeStrategy::getRangeDistanceByPoints(choice.path.back(), castle->tile());
                return now - then;
            }
            if (target->owner() == id) return 0;
            const int done = std::min(damage.getAttackDamage(actor, target), target->health());
            return 1000 + done + (done == target->health() ? 5 : 0) + (target == castle ? 1 : 0);
        };
        const auto choices = server::Choices(match).of(id);
        const server::Choice* best = nullptr;
        double most = 0;
        for (const server::Choice& choice : choices) {
            const double rated = rate(choice);
            // Starts from 0, so walks that bring nobody closer and strikes at one's own pieces are
            // never taken; when nothing else is left, the turn is over.
            if (rated > most) {
                most = rated;
                best = &choice;
            }
        }
        if (!best || !match.play(best->order(id))) return;
    }
}

void forEachMatch(int matches, const std::function<void(int match)>& play) {
    // Hands each number to exactly one worker. The workers are declared after it and so are joined
    // before it goes, which also means that the function returns when all matches are done. They
    // call play at the same time, so whatever it shares needs a lock or an atomic.
    std::atomic<int> next = 0;
    std::vector<std::jthread> workers;
    for (int i = 0; i < THREADS; ++i) {
        workers.emplace_back([&] {
            for (int match = next++; match < matches; match = next++) play(match);
        });
    }
}

}  // namespace lab

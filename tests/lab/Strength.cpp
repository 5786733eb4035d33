#include "tests/lab/Strength.h"

#include <fmt/core.h>

#include <algorithm>
#include <atomic>
#include <ctime>
#include <functional>
#include <memory>
#include <thread>

#include "core/game/cards/Spell.h"
#include "core/game/cards/SpellModel.h"
#include "core/game/gameplay/actions/ActionTypeMap.h"
#include "core/game/gameplay/combat/AttackDamageStrategy.h"
#include "core/game/gameplay/combat/RangeStrategy.h"
#include "core/game/gameplay/map_objects/GetMainBase.h"
#include "core/game/match/LoadSupportContext.h"
#include "server/matches/Chance.h"
#include "server/matches/ComputerPlayer.h"
#include "server/matches/DeckBook.h"
#include "server/matches/NewMatch.h"
#include "server/matches/computer/Choices.h"
#include "tests/support/RandomPlayer.h"
#include "tests/support/Rules.h"

namespace lab {

namespace {

using namespace client;

constexpr const char* VERSION = "1";
constexpr std::int32_t LONGEST_MATCH = 200;  // turns
constexpr int THREADS = 3;

using SharedContent = std::shared_ptr<const Content>;

/// A whole match without a screen, between two players who each do their turn at once.
class Table : public HeadlessMatch {
public:
    Table(const SharedContent& shared, const std::vector<std::string>& firstDeck,
          const std::vector<std::string>& secondDeck, const std::vector<std::string>& teams,
          std::uint64_t seed)
        : HeadlessMatch(VERSION, shared), content(shared), chance(seed) {
        const std::array<server::Player, 2> players = {
            server::Player{.id = "first", .teams = teams, .cards = firstDeck},
            server::Player{.id = "second", .teams = teams, .cards = secondDeck}};
        server::BeginState start =
            server::beginMatch("m", VERSION, *shared->tables(), {}, players, chance);
        deal(start.state);
        start.record["gameState"] = "main";
        record = start.record;
        load(start.record, start.state);
        begin(lists());
    }

    json::object lists() {
        json::object dealt;
        server::dealLists(state(), 9, chance).writeTo(dealt);
        return dealt;
    }

    SharedContent content;
    platform::Random chance;
    json::object record;

private:
    /// Everybody keeps the cards that are offered.
    static void deal(json::object& state) {
        for (json::value& entry : state["spellHand"].get_array()) {
            json::object& hand = entry.get_object();
            std::int32_t id = 0;
            json::array cards;
            for (const json::value& name :
                 state["startingPicks"].at(hand["owner"].get_string()).get_array()) {
                cards.insert(cards.begin(), json::object{{"id", ++id}, {"name", name}});
            }
            hand["cardHandWithData"] = std::move(cards);
            hand["idCounter"] = id;
        }
        state["startingPicks"] = json::object();
    }
};

using TurnOf = std::function<void(Table&, const std::string& player)>;

double processorSeconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

std::atomic<double> thinking = 0;
std::atomic<double> longest = 0;
std::atomic<int> turnsThought = 0;
std::atomic<int> refused = 0;

void playAsComputer(Table& table, const std::string& player) {
    const server::Situation situation{table.record, table.state().save(),
                                      table.get<LoadSupportContext>().save(), player};
    const double begin = processorSeconds();
    const auto plan = server::planTurn(situation, table.content);
    const double taken = processorSeconds() - begin;
    thinking += taken;
    if (taken > longest) longest = taken;
    ++turnsThought;
    for (const json::object& action : plan) {
        const Action record = ActionTypeMap::get(toPlainText(action.at("type")));
        record->load(action);
        record->owner = player;
        if (table.victor().empty() && !table.play(record)) ++refused;
    }
}

void playAnything(Table& table, const std::string& player) {
    test::RandomPlayer dice(table, table.chance.below(1000000));
    for (int i = 0; i < 12 && table.victor().empty(); ++i) {
        if (const Action wish = dice.wish(player)) table.play(wish);
    }
}

/// Takes the attack that does most, then the next one. Who can't attack walks toward the castle,
/// and gold goes into the most expensive card.
void playSingleAttacks(Table& table, const std::string& player) {
    const auto& damage = table.get<AttackDamageStrategy>();
    const std::string version = VERSION;
    for (int i = 0; i < 40 && table.victor().empty(); ++i) {
        const Piece castle =
            table.get<GetMainBase>().findByOwner(table.match().getCurrentOpponent(player));
        const auto rate = [&](const server::Choice& choice) -> double {
            const Piece actor = table.match().getExistingCombatObject(choice.piece);
            const Piece target = table.match().getExistingCombatObject(choice.target);
            if (!choice.card.empty()) {
                return 100 + table.get<SpellModel>().getSpell(choice.card, version)->cost +
                       table.chance.uniform();
            }
            if (!target) {
                const int now = RangeStrategy::getRangeDistance(actor, castle);
                const int then =
                    RangeStrategy::getRangeDistanceByPoints(choice.path.back(), castle->tile());
                return now - then;
            }
            if (target->owner() == player) return 0;
            const int done = std::min(damage.getAttackDamage(actor, target), target->health());
            return 1000 + done + (done == target->health() ? 5 : 0) + (target == castle ? 1 : 0);
        };
        const auto choices = server::Choices(table).of(player);
        const server::Choice* best = nullptr;
        double most = 0;
        for (const server::Choice& choice : choices) {
            const double rated = rate(choice);
            if (rated > most) {
                most = rated;
                best = &choice;
            }
        }
        if (!best || !table.play(best->order(player))) return;
    }
}

/// Whether the first player wins; nobody does in a match without an end.
std::string playMatch(Table& table, const TurnOf& first, const TurnOf& second) {
    while (table.victor().empty() && table.state().turnCount < LONGEST_MATCH) {
        const std::string player = table.match().currentTurn();
        (player == "first" ? first : second)(table, player);
        if (table.victor().empty()) table.endTurn(player, table.lists());
    }
    return table.victor();
}

double winsOf(const TurnOf& player, const TurnOf& opponent, const SharedContent& content,
              int matches) {
    std::atomic<int> next = 0;
    std::atomic<int> won = 0;
    const server::DeckBook decks(*content->tables());
    const auto work = [&] {
        for (int i = next++; i < matches; i = next++) {
            const server::Deck& deck = decks.all()[std::size_t(i / 2) % decks.all().size()];
            Table table(content, deck.cards, deck.cards, deck.teams, std::uint64_t(i));
            const bool begins = i % 2 == 0;
            const std::string victor =
                begins ? playMatch(table, player, opponent) : playMatch(table, opponent, player);
            if (victor == (begins ? "first" : "second")) ++won;
        }
    };
    {
        std::vector<std::jthread> workers;
        for (int i = 0; i < THREADS; ++i) workers.emplace_back(work);
    }
    return double(won) / matches;
}

}  // namespace

int measureStrength(int matches) {
    const auto content =
        std::make_shared<Content>(std::make_shared<const json::object>(test::gameContent()));
    const double random = winsOf(playAsComputer, playAnything, content, matches);
    const double greedy = winsOf(playAsComputer, playSingleAttacks, content, matches);
    fmt::print("longest turn {:.3f} s, refused {} of the plans' actions\n", longest.load(),
               refused.load());
    fmt::print("random={:.2f} greedy={:.2f} cpu_s_per_turn={:.3f}\n", random, greedy,
               thinking / std::max(1, turnsThought.load()));
    return 0;
}

}  // namespace lab

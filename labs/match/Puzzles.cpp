/*
 * Searches the single turn of each of four puzzles and counts the different ways to win it. One
 * match object is played forward step by step and taken back after each try. Boards met before are
 * answered from memory, and boards where too little damage is left for the castle are given up. A
 * way holds strikes and cards without their order or the walks between them, so two routes to the
 * same deeds count once. Each puzzle has its own solver and thread; the threads share the content,
 * the printing lock and the verdict.
 */
#include "labs/match/Puzzles.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <map>
#include <mutex>
#include <set>
#include <thread>
#include <unordered_map>
#include <vector>

#include "labs/match/QuickMatch.h"
#include "platform/data/Json.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/orders/GameActionAuthorizer.h"
#include "rules/state/content/Content.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/RangeStrategy.h"
#include "server/matches/NewMatch.h"
#include "server/matches/Scenario.h"
#include "server/matches/computer/Choices.h"

namespace lab {

namespace {

constexpr const char* ME = "pupil";
constexpr const char* VERSION = "1";

/// By how much a card can add to what the pieces on the board do to a castle.
const std::map<std::string, std::int32_t> HELP = {
    {"cold_bath", 2}, {"understudy", 6}, {"erratum", 10}, {"lancer", 6}};
constexpr std::int32_t BURST = 2;  // of a powder goose

/// What was done, in no order.
using Way = std::multiset<std::string>;

class Solver {
public:
    Solver(const SharedContent& content, const std::string& scenario) : match_(VERSION, content) {
        std::array<server::Player, 2> players = {
            {{.id = ME}, {.id = "computer", .isComputer = true}}};
        // The players are equipped first, since beginMatch reads them. The seed is fixed, so that
        // chance gives the same start in each run.
        server::equipForScenario(*content->tables(), scenario, players);
        platform::Random random(1);
        const server::BeginState start = server::beginMatch(
            "m", VERSION, *content->tables(), {.scenario = scenario}, players, random);
        match_.load(start.record.save(), start.state);
        match_.begin({});
        match_.sit(ME);
    }

    const std::set<Way>& solve() { return waysFrom({}); }
    std::size_t boards() const { return known_.size(); }

private:
    quill::Piece castle() {
        return match_.get<quill::GetMainBase>().findByOwner(match_.match().getCurrentOpponent(ME));
    }

    /// `cards` are those played so far, since some leave more behind than one sees.
    const std::set<Way>& waysFrom(const std::string& cards) {
        // The cards count in the order they were played, so boards that look alike after different
        // cards are searched apart.
        const std::string key = look() + cards;
        if (const auto found = known_.find(key); found != known_.end()) return found->second;
        std::set<Way> ways;
        // A won board gives one empty way, to which the callers add their deeds on the way back. A
        // board that is lost, tied or hopeless gives no way at all, and that is remembered too.
        if (match_.victor() == ME) {
            ways.insert(Way());
        } else if (match_.victor().empty() && isPossible()) {
            const auto before = match_.remember();
            for (const server::Choice& choice : server::Choices(match_).of(ME)) {
                if (!choice.path.empty() && !choice.target.empty()) continue;  // two steps in one
                const std::string deed = describe(choice);
                // The deed and the place are taken down before the card is played, because
                // afterwards the target may have moved or be gone.
                const std::string played =
                    choice.card.empty() ? cards : cards + deed + placeOf(choice.target);
                if (match_.play(choice.order(ME))) {
                    // Each way is copied, since the set belongs to the memory of another board. A
                    // walk has no deed and passes the ways on unchanged. A needless deed makes a
                    // way of its own: if A wins alone and B can come before it, both {A} and {A,
                    // B} are counted.
                    for (Way way : waysFrom(played)) {
                        if (!deed.empty()) way.insert(deed);
                        ways.insert(std::move(way));
                    }
                }
                match_.goBack(before);
            }
        }
        return known_[key] = std::move(ways);
    }

    std::string describe(const server::Choice& choice) {
        if (choice.target.empty()) return {};
        const auto target = match_.match().getExistingCombatObject(choice.target);
        const std::string aim = target ? target->name() : choice.target;
        if (!choice.card.empty()) return choice.card + " on " + aim;
        return match_.match().getExistingCombatObject(choice.piece)->name() + " strikes " + aim;
    }

    std::string placeOf(const std::string& target) {
        const auto piece = match_.match().getExistingCombatObject(target);
        return piece ? fmt::format(" {},{}", piece->x(), piece->y()) : "";
    }

    /// All that a board can differ in here.
    std::string look() {
        const auto& can = match_.get<quill::GameActionAuthorizer>();
        std::vector<std::string> pieces;
        for (const auto& piece : match_.match().getCombatObjects()) {
            // The pieces are sorted below, so two equal pieces that have changed places make the
            // same board. The first letter of the owner is enough to tell "pupil" from "computer".
            if (piece->isDead()) continue;
            pieces.push_back(fmt::format("{}{}:{},{}:{}:{}:{}{}", piece->name(), piece->owner()[0],
                                         piece->x(), piece->y(), piece->health(), damage(piece),
                                         can.canMove(piece), can.canUseAction(piece)));
        }
        std::ranges::sort(pieces);
        std::string text = fmt::format("{}", fmt::join(pieces, " "));
        for (const auto& card : match_.match().getSpells(ME)) text += " " + card->name;
        return text;
    }

    std::int32_t damage(const quill::Piece& piece) {
        return match_.get<quill::AttributeProvider>().attackDamage(piece);
    }

    /// Whether enough can still reach the castle.
    bool isPossible() {
        // Adds up generously what could still hit the castle: pieces that can act and get within
        // range, geese of either side, and helpful cards in hand. With 5 damage in reach and an
        // understudy for 6, a castle of 12 is given up, as 11 is too little; a cold_bath more
        // makes 13, and the search goes on.
        const auto& can = match_.get<quill::GameActionAuthorizer>();
        const auto& attributes = match_.get<quill::AttributeProvider>();
        const quill::Piece goal = castle();
        std::int32_t most = 0;
        for (const auto& piece : match_.match().getCombatObjects()) {
            if (piece->isDead()) continue;
            if (piece->name() == "powder_goose") most += BURST;
            if (piece->owner() != ME || !can.canUseAction(piece)) continue;
            const std::int32_t reach =
                attributes.range(piece) + (can.canMove(piece) ? attributes.movement(piece) : 0);
            if (quill::RangeStrategy::getRangeDistance(piece, goal) <= reach) most += damage(piece);
        }
        for (const auto& card : match_.match().getSpells(ME)) {
            if (const auto help = HELP.find(card->name); help != HELP.end()) most += help->second;
        }
        return most >= goal->health();
    }

    quill::HeadlessMatch match_;
    // References to its sets stay valid while deeper calls add boards, which waysFrom relies on
    // when it returns them.
    std::unordered_map<std::string, std::set<Way>> known_;
};

}  // namespace

int solvePuzzles() {
    const SharedContent content = loadContent();
    std::mutex printing;
    bool isRight = true;
    std::vector<std::jthread> threads;
    for (int number = 1; number <= 4; ++number) {
        threads.emplace_back([&, scenario = fmt::format("nux_puzzle_{}", number)] {
            Solver solver(content, scenario);
            const auto& ways = solver.solve();
            const std::lock_guard lock(printing);
            fmt::print("{}: {} ways on {} boards\n", scenario, ways.size(), solver.boards());
            for (const Way& way : ways) fmt::print("    {}\n", fmt::join(way, ", "));
            std::fflush(stdout);
            isRight = isRight && ways.size() == 1;
        });
    }
    // Waits for all threads, so that isRight is final when it is read.
    threads.clear();
    return isRight ? 0 : 1;
}

}  // namespace lab

/*
 * Plays matches of the computer against a player of single attacks and looks at each turn of the
 * computer that didn't end the match for what it left undone. `Findings::play` remembers the board
 * before the turn and `judge` works from there: it tries each left card and attack and compares
 * the outcome after the enemy's strikes, then `VictorySearch` looks for a missed win by random
 * play. All of this happens on the match's own board, which therefore has to be put back to the
 * end of the turn. The tallies are shared by all matches and guarded by a mutex.
 */
#include "labs/match/LeftUndone.h"

#include <fmt/core.h>

#include <algorithm>
#include <boost/json.hpp>
#include <mutex>

#include "labs/match/QuickMatch.h"
#include "rules/play/combat/AttackDamageStrategy.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/hand/PlayerResourceModel.h"
#include "rules/play/orders/GameActionAuthorizer.h"
#include "rules/play/orders/LoadSupportContext.h"
#include "rules/state/actions/ActionTypeMap.h"
#include "rules/state/actions/ObjectifyActions.h"
#include "rules/state/content/Content.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/RangeStrategy.h"
#include "server/matches/ComputerPlayer.h"
#include "server/matches/computer/Choices.h"
#include "server/matches/computer/PlainCards.h"
#include "server/matches/computer/Trial.h"
#include "tests/support/RandomPlayer.h"

namespace lab {

using namespace quill;

namespace {

// Replaces the whole count once the match is decided, so what is left on the board no longer
// matters then.
constexpr int VICTORY = 1000;
constexpr int CLEAR_GAIN = 2;  // one point is a matter of taste, like whether to heal now or later

/// Health, damage and cards: what anybody can count without weighing it.
int count(HeadlessMatch& match, const std::string& id) {
    if (!match.victor().empty()) return match.victor() == id ? VICTORY : -VICTORY;
    const auto& attributes = match.get<AttributeProvider>();
    int sum = int(match.match().getSpells(id).size());
    for (const Piece& piece : match.match().getCombatObjects()) {
        if (piece->isDead()) continue;
        const int worth = piece->health() + piece->armor + attributes.attackDamage(piece);
        sum += piece->owner() == id ? worth : -worth;
    }
    return sum;
}

// Ids instead of pieces, so that callers can go through the list while their strikes change the
// board.
std::vector<std::string> piecesOf(HeadlessMatch& match, const std::string& id) {
    std::vector<std::string> pieces;
    for (const Piece& piece : match.match().getCombatObjects()) {
        if (piece->owner() == id) pieces.push_back(piece->id());
    }
    return pieces;
}

/// Each piece strikes where it does most.
void strikeWithAll(HeadlessMatch& match, const std::string& id) {
    const auto& damage = match.get<AttackDamageStrategy>();
    const auto harm = [&](const server::Choice& attack) {
        const Piece target = match.match().getExistingCombatObject(attack.target);
        if (target->owner() == id) return 0;
        const Piece actor = match.match().getExistingCombatObject(attack.piece);
        // Damage beyond the target's health counts for nothing, and a kill earns 5 extra: 3 damage
        // to a piece with 3 health scores 11, while 4 damage to one with 6 scores 8.
        const int done = std::min(damage.getAttackDamage(actor, target), target->health());
        return 2 * done + (done == target->health() ? 5 : 0);
    };
    for (const std::string& piece : piecesOf(match, id)) {
        // Asked for anew for each piece, since the strikes before may have removed targets.
        const auto attacks = server::Choices(match).attacksOf(id, piece);
        const auto best = std::ranges::max_element(attacks, {}, harm);
        // Attacks on own pieces score 0 and are never played; a piece with no better choice stays
        // idle.
        if (best != attacks.end() && harm(*best) > 0) match.play(best->order(id));
    }
}

/// What a turn is worth that ends here, once the other player has struck back.
int countLater(HeadlessMatch& match, const std::string& id) {
    match.endTurn(id);
    if (match.victor().empty()) strikeWithAll(match, match.match().getCurrentOpponent(id));
    return count(match, id);
}

/// Looks for a victory by doing anything in any order, thousands of times, while whoever can strike
/// the castle mostly does.
class VictorySearch {
public:
    // The search begins where the match stands now. Ways are looked for on `seen_`, a trial made
    // for this player, and then tested on `match_`, which `find` leaves at that same moment.
    VictorySearch(QuickMatch& match, const std::string& id)
        : match_(match),
          id_(id),
          start_(match.remember()),
          seen_({match.record, match.state().save(), match.get<LoadSupportContext>().save(), id},
                match.content) {}

    /// The way to one that a player at its place could know of, or nothing.
    std::string find() {
        // Spares the thousands of tries in the many turns where a win is out of reach.
        if (!isThinkable()) return {};
        const auto before = seen_.remember();
        test::RandomPlayer dice(seen_, std::uint64_t(match_.state().turnCount));
        for (int i = 0; i < TRIES; ++i) {
            seen_.goBack(before);
            // A way counts only if it wins on both boards; one that wins just in the trial is
            // dropped and the search goes on.
            if (tryTurn(dice) && isTrue()) {
                return platform::writeJson(json::array(way_.begin(), way_.end()));
            }
        }
        return {};
    }

private:
    static constexpr int TRIES = 4000;
    static constexpr int WISHES = 12;

    Piece castle() {
        return seen_.get<GetMainBase>().findByOwner(seen_.match().getCurrentOpponent(id_));
    }

    /// Whether the castle is within what all could deal who may come near, and the gold.
    bool isThinkable() {
        constexpr int HELP = 2;  // of cards, to come nearer
        const auto& attributes = seen_.get<AttributeProvider>();
        const Piece goal = castle();
        // Each gold counts as one point of damage. With 4 gold and two units near enough with 2
        // and 3 damage, a castle of 9 health is worth a search and one of 10 is not.
        int most = seen_.get<PlayerResourceModel>().getGold(id_);
        for (const Piece& piece : seen_.match().getCombatObjects()) {
            if (piece->owner() != id_) continue;
            if (!seen_.get<GameActionAuthorizer>().canUseAction(piece)) continue;
            // A unit with range 1 and movement 2 counts up to a distance of 5.
            const int reach = attributes.range(piece) + attributes.movement(piece) + HELP;
            if (RangeStrategy::getRangeDistance(piece, goal) > reach) continue;
            most += attributes.attackDamage(piece);
        }
        return goal->health() <= most;
    }

    bool tryTurn(test::RandomPlayer& dice) {
        way_.clear();
        for (int i = 0; i < WISHES && seen_.victor().empty(); ++i) {
            // In about one round of three the castle is struck before the next wish, so that
            // strikes and other deeds mix in many orders; whoever can still strike does so after
            // the last wish.
            if (luck_.below(3) == 0) strikeCastle();
            if (const Action wish = dice.wish(id_)) play(wish);
        }
        strikeCastle();
        return seen_.victor() == id_;
    }

    void strikeCastle() {
        if (!seen_.victor().empty()) return;
        const std::string goal = castle()->id();
        for (const std::string& piece : piecesOf(seen_, id_)) {
            // Asked before each piece, since the strike before may have decided the match.
            if (!seen_.victor().empty()) return;
            for (const server::Choice& attack : server::Choices(seen_).attacksOf(id_, piece)) {
                if (attack.target != goal) continue;
                play(attack.order(id_));
                // One strike for each piece; the list was made before it and no longer fits the
                // board.
                break;
            }
        }
    }

    void play(const Action& wish) {
        // Written down before it is played, so the record holds the order as it was given; it is
        // kept only if the board accepts it.
        json::object record = ObjectifyActions::objectify(*wish);
        if (seen_.play(wish)) way_.push_back(std::move(record));
    }

    /// Also on the real board, where luck and the cards that are drawn are others.
    bool isTrue() {
        match_.goBack(start_);
        for (const json::object& record : way_) {
            // The actions are built again from their records, so the real board gets fresh ones
            // and not those already played in the trial.
            const Action action = ActionTypeMap::get(toPlainText(record.at("type")));
            action->load(record);
            // A refused order ends the replay, since the rest relied on it; so does a victory.
            if (!match_.victor().empty() || !match_.play(action)) break;
        }
        const bool isWon = match_.victor() == id_;
        match_.goBack(start_);
        return isWon;
    }

    QuickMatch& match_;
    std::string id_;
    HeadlessMatch::Moment start_;
    server::Trial seen_;
    std::vector<json::object> way_;
    platform::Random luck_{1};
};

/// Counts over all matches.
class Findings {
public:
    explicit Findings(const UndoneOptions& options) : options_(options) {}

    void play(QuickMatch& match, bool begins, std::uint64_t seed) {
        Computer computer{.skill = server::skillWith(options_.handicap)};
        computer.skill.seconds = options_.seconds;
        const auto player = [&](QuickMatch& board, const std::string& id) {
            const auto start = board.remember();
            computer(board, id);
            // Judged only while the match goes on; a turn that won it left nothing to find.
            if (board.victor().empty()) judge(board, id, start, seed);
        };
        const int winner = begins ? match.playOut(player, playSingleAttacks)
                                  : match.playOut(playSingleAttacks, player);
        const std::string end = json::serialize(match.state().getRemoteValidationState());
        const std::lock_guard lock(mutex_);
        // Exclusive or gives the same value in whatever order the matches end, so two runs can be
        // compared by this one number.
        boards_ ^= std::hash<std::string>()(end);
        // `playOut` tells the winner by seat: 0 when the computer began, otherwise 1.
        won_ += winner == (begins ? 0 : 1);
        turns_ += computer.turns;
        seconds_ += computer.seconds;
        longest_ = std::max(longest_, computer.longest);
    }

    void print() const {
        const auto part = [this](int count) { return 100.0 * count / turns_; };
        fmt::print("of 100 turns: cards left {:.1f}, units idle {:.1f}\n", part(cards_),
                   part(units_));
        fmt::print("victories missed {}, matches won {} of {}, turns {}\n", victories_, won_,
                   options_.matches, turns_);
        fmt::print("cpu_s_per_turn={:.4f} longest={:.3f} boards={:x}\n", seconds_ / turns_,
                   longest_, boards_);
    }

private:
    // Each search may leave the board anywhere, so it is put back before the next one and at the
    // end, from where the match goes on. A victory is looked for from the start of the turn first,
    // then from its end, which may offer ways that the start did not.
    void judge(QuickMatch& match, const std::string& id, const HeadlessMatch::Moment& start,
               std::uint64_t seed) {
        const auto end = match.remember();
        const std::string card = findDeed(match, id, true);
        match.goBack(end);
        const std::string unit = findDeed(match, id, false);
        match.goBack(start);
        std::string victory = VictorySearch(match, id).find();
        match.goBack(end);
        if (victory.empty()) victory = VictorySearch(match, id).find();
        match.goBack(end);
        // Taken only after the searches, so that they can run side by side; it also keeps the
        // lines of one turn together.
        const std::lock_guard lock(mutex_);
        cards_ += !card.empty();
        units_ += !unit.empty();
        victories_ += !victory.empty();
        const std::int32_t turn = match.state().turnCount;
        if (!card.empty()) fmt::print("match {} turn {}: keeps {}\n", seed, turn, card);
        if (!unit.empty()) fmt::print("match {} turn {}: idle {}\n", seed, turn, unit);
        if (!victory.empty()) fmt::print("match {} turn {}: misses {}\n", seed, turn, victory);
    }

    /// A card, or an attack, with which the turn would have ended better.
    static std::string findDeed(QuickMatch& match, const std::string& id, bool isCard) {
        const auto end = match.remember();
        const auto choices = server::Choices(match).of(id);
        const int before = countLater(match, id);
        std::string seen;
        for (const server::Choice& choice : choices) {
            // Walks are left out. The comparison keeps choices with a card when `isCard` is set,
            // and those without one otherwise.
            if (choice.isWalk() || choice.card.empty() == isCard) continue;
            // An attack is much the same from wherever.
            if (!isCard && std::exchange(seen, choice.deed()) == choice.deed()) continue;
            match.goBack(end);
            if (!match.play(choice.order(id))) continue;
            const int gain = countLater(match, id) - before;
            if (gain < CLEAR_GAIN) continue;
            // Names are read from the board before the deed, where a target that it kills is still
            // found.
            match.goBack(end);
            return fmt::format("{} (+{})", describe(match, choice), gain);
        }
        return {};
    }

    static std::string describe(QuickMatch& match, const server::Choice& choice) {
        const auto name = [&](const std::string& id) {
            const Piece piece = match.match().getExistingCombatObject(id);
            // A target that is not a piece on the board is shown by its id.
            return piece ? piece->name() : id;
        };
        return (choice.card.empty() ? name(choice.piece) : choice.card) + " on " +
               name(choice.target);
    }

    UndoneOptions options_;
    std::mutex mutex_;
    int won_ = 0;
    int turns_ = 0;
    int cards_ = 0;
    int units_ = 0;
    int victories_ = 0;
    double seconds_ = 0;
    double longest_ = 0;
    std::size_t boards_ = 0;
};

}  // namespace

int findUndone(const UndoneOptions& options) {
    const SharedContent content = loadContent();
    const server::DeckBook decks(*content->tables());
    const server::PlainCards plain(*content->tables());
    Findings findings(options);
    forEachMatch(options.matches, [&](int number) {
        // Matches 1 and 2 are played with the first deck, and so on.
        const std::uint64_t seed = options.seed + std::uint64_t(number);
        const server::Deck& deck = decks.all()[(seed - 1) / 2 % decks.all().size()];
        server::Deck own = deck;
        // Only the computer's deck is made plainer; the opponent keeps the full one.
        if (options.handicap >= server::PLAIN_HANDICAP) own.cards = plain.simplify(own.cards);
        // Odd seeds let the computer begin, so it plays each deck from both seats: seeds 1 and 2
        // share the first deck, 3 and 4 the second.
        const bool begins = seed % 2 == 1;
        QuickMatch match(content, begins ? own : deck, begins ? deck : own, seed);
        findings.play(match, begins, seed);
    });
    findings.print();
    return 0;
}

}  // namespace lab

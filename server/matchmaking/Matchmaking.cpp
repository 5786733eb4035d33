#include "server/matchmaking/Matchmaking.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <iterator>

#include "platform/data/Json.h"
#include "platform/tween/Clock.h"
#include "platform/tween/Tweener.h"
#include "server/accounts/Accounts.h"
#include "server/content/Newest.h"
#include "server/content/TableRows.h"
#include "server/decks/Decks.h"
#include "server/draft/Drafts.h"
#include "server/friends/Friends.h"
#include "server/matches/DeckBook.h"
#include "server/matches/Rooms.h"
#include "server/matches/Scenario.h"
#include "server/ranks/Ranks.h"
#include "server/sockets/Sockets.h"
#include "server/storage/Kept.h"

namespace server {

using platform::member;

namespace {

constexpr double LONGEST_WAIT = 15;          // seconds
constexpr double LONGEST_WAIT_ALONE = 2.5;   // seconds, while there is nobody to wait for
constexpr double CHOOSY_FOR = 5;             // seconds
constexpr std::int32_t ALIKE = 300;          // points on the ladder between players
constexpr double REST_FROM_CHALLENGES = 60;  // after a declined one
constexpr double SHORT_BREAK = 15;           // of the line; who is away for longer has gone
constexpr double SECONDS_A_MATCH = 0.2;      // which a computer may have to think about
constexpr const char* COMPUTER = "computer";
constexpr const char* RANDOM_DECK = "__random_default";

// When a question comes or goes by itself, taps rest for a moment: nobody could play on if that
// happened without end. So a few may be taken back at once, and then one in so many seconds.
constexpr double SECONDS_A_QUESTION = 5;
constexpr double FREE_QUESTIONS = 3 * SECONDS_A_QUESTION;
constexpr double LONGEST_PEACE = 15;

// Why a challenge comes to nothing, as clients know it.
constexpr const char* BUSY = "opponentBusy";
constexpr const char* AWAY = "opponentAway";
constexpr const char* DECLINED = "opponentDeclined";  // a moment ago
constexpr const char* OVER = "challengeOver";         // before the answer came

constexpr std::string_view NAMES[] = {"Philippa", "Rosamund", "Aldous", "Wilfred",  "Hildegard",
                                      "Ambrose",  "Matilda",  "Osbert", "Perpetua", "Godric"};

}  // namespace

Matchmaking::Matchmaking(const Machine& machine, Sockets& sockets, Accounts& accounts,
                         Friends& friends, Versions& versions, Decks& decks, Drafts& drafts,
                         const Ranks& ranks, Rooms& rooms, std::uint64_t seed)
    : machine_(machine),
      sockets_(sockets),
      accounts_(accounts),
      friends_(friends),
      versions_(versions),
      decks_(decks),
      drafts_(drafts),
      ranks_(ranks),
      rooms_(rooms),
      random_(seed),
      begun_(machine.clock.seconds()),
      disturbed_(machine.clock, FREE_QUESTIONS, LONGEST_PEACE) {
    sockets.whenJoined(GAME_SERVER, [this](Peer& peer) { greet(peer); });
    sockets.whenLeft([this](const std::string& account) { whenLeft(account); });
    sockets.add(Access::PLAYERS, this, &Matchmaking::enterQueue);
    sockets.add(Access::PLAYERS, this, &Matchmaking::challenge);
    sockets.add(Access::PLAYERS, this, &Matchmaking::decline);
    sockets.add(Access::PLAYERS, this, &Matchmaking::leave);
    sockets.add(Access::PLAYERS, this, &Matchmaking::practice);
    sockets.add(Access::PLAYERS, this, &Matchmaking::playScenario);
}

void Matchmaking::greet(Peer& peer) {
    // A client that has begun anew doesn't remember that it waits.
    endWaits([&](const Waiting& each) {
        return each.player.id == peer.account() && each.clientId != peer.clientId();
    });
    const bool isWaiting = std::ranges::count(waiting_, peer.account(), &Waiting::id) > 0;
    peer.send(wire::UpdateStatus{.queue = isWaiting, .waiting = rooms_.callAgain(peer)});
    askAgain(peer);
}

/// Who has gone is asked to wait again when they come back.
void Matchmaking::forgetAbsent() {
    endWaits([this](const Waiting& each) { return !sockets_.isHere(each.player.id, GAME_SERVER); });
}

std::optional<Player> Matchmaking::playerOf(Peer& peer, const wire::EnterQueue& wish) {
    peer.charge(SECONDS_A_MATCH);
    const auto account = accounts_.find(peer.account());
    const Standing standing = ranks_.of(peer.account());
    Player player{.id = peer.account(),
                  .name = account ? account->name : std::string(),
                  .rank = standing.rank,
                  .points = standing.points};
    const std::string reason = equip(player, wish);
    if (reason.empty()) return player;
    peer.send(wire::EnterQueueFailed{.attemptId = wish.attemptId, .errorCode = reason});
    return std::nullopt;
}

std::string Matchmaking::equip(Player& player, const wire::EnterQueue& wish) {
    if (wish.isSealed) return drafts_.equip(player) ? "" : "noEvent";
    const auto take = [&player](const auto& deck) {
        player.deckId = deck.id;
        player.castle = deck.castle;
        player.teams = deck.teams;
        player.cards = deck.cards;
        return std::string();
    };
    const std::string& id = wish.deck;
    if (const auto own = decks_.playable(player.id, id)) return take(*own);
    const auto& book = newest<DeckBook>(versions_);
    const Deck* deck = book.find(id);
    if (!deck && (id.empty() || id == RANDOM_DECK)) deck = book.draw({}, {}, random_);
    return !deck || deck->isForComputer ? "invalidDeck," + id : take(*deck);
}

/// With the deck that it had last, the next match would feel like the same one again.
Player Matchmaking::computerAgainst(const Player& player, std::string_view team) {
    const Deck& deck = *newest<DeckBook>(versions_).draw(team, lastDeckAgainst(player.id), random_);
    return {.id = COMPUTER,
            .isComputer = true,
            .deckId = deck.id,
            .castle = deck.castle,
            .teams = deck.teams,
            .cards = deck.cards};
}

std::string Matchmaking::lastDeckAgainst(const std::string& player) const {
    const auto matches = rooms_.store().finished(player, 1);
    if (matches.empty()) return {};
    try {
        const auto [begin, turns] = rooms_.store().outline(matches.front());
        const json::value& users = member(begin.matchData, "userInfo");
        return quill::toPlainText(member(member(users, COMPUTER), "deckId"));
    } catch (const Damaged&) {
        return {};
    }
}

/// Somebody else than the player.
std::string Matchmaking::nameAgainst(const Player& player) {
    std::vector<std::string_view> names(std::begin(NAMES), std::end(NAMES));
    std::erase_if(names, [&](std::string_view name) {
        const auto account = accounts_.findByName(name);
        return account && account->id == player.id;
    });
    return std::string(names[random_.below(names.size())]);
}

double Matchmaking::longestWait(const Waiting& waiting) const {
    const bool isAlone =
        std::ranges::all_of(sockets_.playersOn(GAME_SERVER),
                            [&](const auto& peer) { return peer->account() == waiting.id(); });
    return isAlone ? LONGEST_WAIT_ALONE : LONGEST_WAIT;
}

const json::object& Matchmaking::newestTables() const {
    return *versions_.content(versions_.newest())->tables();
}

void Matchmaking::wait(Peer& peer, Waiting waiting) {
    forget(peer.account());
    // How long a friend thinks about a challenge, nobody knows.
    const double expected = waiting.opponent.empty() ? longestWait(waiting) : 0;
    peer.send(wire::EnteredQueue{.attemptId = waiting.attempt,
                                 .averageTime = std::int32_t(std::ceil(expected))});
    waiting.clientId = peer.clientId();
    waiting.since = machine_.clock.seconds();
    if (waiting.opponent.empty()) {
        for (const double wait : {LONGEST_WAIT_ALONE, CHOOSY_FOR, LONGEST_WAIT}) {
            machine_.tweener.after(wait + 0.1, life_, [this] { endLongWaits(); });
        }
    } else {
        ask(waiting);
    }
    waiting_.push_back(std::move(waiting));
}

void Matchmaking::enterQueue(Peer& peer, const wire::EnterQueue& wish) {
    // Whoever left a match that goes badly would otherwise never lose it.
    if ((wish.isRanked || wish.isSealed) && rooms_.callBack(peer)) return;
    const auto player = playerOf(peer, wish);
    if (!player) return;
    Waiting waiting{.player = *player, .attempt = wish.attemptId, .isRanked = wish.isRanked};
    forgetAbsent();
    waiting.since = machine_.clock.seconds();
    const Waiting* other = nearest(waiting);
    if (!other) return wait(peer, std::move(waiting));
    peer.send(wire::EnteredQueue{.attemptId = waiting.attempt, .averageTime = 0});
    const Waiting first = *other;
    begin(first, waiting);
}

const Matchmaking::Waiting* Matchmaking::nearest(const Waiting& to) const {
    const double now = machine_.clock.seconds();
    const bool isSealed = to.player.run > 0;
    const auto distance = [&](const Waiting& each) {
        return isSealed ? std::abs(each.player.wins - to.player.wins)
                        : std::abs(each.player.points - to.player.points);
    };
    const Waiting* found = nullptr;
    for (const Waiting& each : waiting_) {
        const bool isAlike = each.isRanked == to.isRanked && (each.player.run > 0) == isSealed;
        if (!each.opponent.empty() || !isAlike || each.id() == to.id()) continue;
        // Once in a run, or friends would win against each other for ever.
        if (std::ranges::count(to.player.opponents, each.id()) > 0 ||
            std::ranges::count(each.player.opponents, to.id()) > 0) {
            continue;
        }
        const bool isPatient = now < std::min(each.since, to.since) + CHOOSY_FOR;
        if (to.isRanked && !isSealed && isPatient && distance(each) > ALIKE) continue;
        if (!found || distance(each) < distance(*found)) found = &each;
    }
    return found;
}

void Matchmaking::challenge(Peer& peer, const wire::RequestMatch& request) {
    const auto player = playerOf(peer, {.deck = request.deck, .attemptId = request.attemptId});
    const std::string& opponent = request.opponent;
    const std::string& mode = request.gameMode;
    if (!player) return askAgain(peer);
    Waiting waiting{.player = *player,
                    .attempt = request.attemptId,
                    .opponent = opponent,
                    .gameMode = findRow(newestTables(), "GameMode", mode) ? mode : ""};
    forgetAbsent();
    const auto answered = std::ranges::find_if(waiting_, [&](const Waiting& each) {
        return each.player.id == opponent && each.opponent == peer.account();
    });
    if (answered != waiting_.end()) {
        peer.send(wire::EnteredQueue{.attemptId = waiting.attempt});
        const Waiting first = *answered;
        return begin(first, waiting);
    }
    std::string reason = whyNot(opponent, peer.account());
    // Who played on a server that has begun anew comes back within a moment.
    if (reason == AWAY && machine_.clock.seconds() < begun_ + SHORT_BREAK) {
        whenLeft(opponent);
        return wait(peer, std::move(waiting));
    }
    if (request.isAnswer && reason != AWAY) reason = OVER;
    if (!reason.empty()) {
        return peer.send(wire::EnterQueueFailed{.attemptId = waiting.attempt, .reason = reason});
    }
    wait(peer, std::move(waiting));
}

std::string Matchmaking::whyNot(const std::string& opponent, const std::string& forWhom) {
    std::erase_if(declined_, [now = machine_.clock.seconds()](const auto& entry) {
        return entry.second <= now;
    });
    // How strangers are doing is nobody's business.
    if (!friends_.areFriends(forWhom, opponent)) return BUSY;
    if (declined_.contains({forWhom, opponent})) return DECLINED;
    if (!sockets_.isHere(opponent, GAME_SERVER)) return AWAY;
    return rooms_.store().unfinished(opponent).empty() ? "" : BUSY;
}

void Matchmaking::ask(Waiting& challenge) {
    if (!challenge.isAsked && disturbed_.wait(challenge.opponent) > 0) return;
    challenge.isAsked = true;
    sockets_.tell(challenge.opponent, GAME_SERVER,
                  wire::MatchRequested{challenge.id(), challenge.player.name, challenge.gameMode});
}

void Matchmaking::askAgain(const Peer& peer) {
    for (Waiting& each : waiting_) {
        if (each.opponent == peer.account()) ask(each);
    }
}

void Matchmaking::takeBack(const Waiting& challenge) {
    const std::string& opponent = challenge.opponent;
    sockets_.tell(opponent, GAME_SERVER, wire::MatchRequestOver{challenge.id()});
    disturbed_.charge(opponent, SECONDS_A_QUESTION);
    const double peace = disturbed_.wait(opponent);
    if (peace == 0) return;
    // Their other friends notice nothing: they wait for an answer anyway.
    machine_.tweener.after(peace + 0.1, life_, [this, opponent] {
        for (Waiting& each : waiting_) {
            if (each.opponent == opponent && !each.isAsked) ask(each);
        }
    });
}

void Matchmaking::whenLeft(const std::string& account) {
    machine_.tweener.after(SHORT_BREAK, life_, [this, account] {
        if (sockets_.isHere(account, GAME_SERVER)) return;
        endChallengesOf(account, AWAY);
        forget(account);
    });
}

void Matchmaking::endChallengesOf(const std::string& opponent, const std::string& reason) {
    // Whoever has been confirmed once knows no attempt any more.
    endWaits([&](const Waiting& each) {
        if (each.opponent != opponent) return false;
        sockets_.tell(each.id(), GAME_SERVER, wire::EnterQueueFailed{.reason = reason});
        return true;
    });
}

void Matchmaking::decline(Peer& peer, const wire::DeclineRequest& request) {
    const std::string& from = request.requestFrom;
    const auto erased = endWaits([&](const Waiting& each) {
        return each.player.id == from && each.opponent == peer.account();
    });
    // Also who has left the queue in the meantime, or they could ask again and again.
    if (friends_.areFriends(from, peer.account())) {
        declined_[{from, peer.account()}] = machine_.clock.seconds() + REST_FROM_CHALLENGES;
    }
    if (erased > 0) sockets_.tell(from, GAME_SERVER, wire::RequestDeclined());
}

void Matchmaking::leave(Peer& peer, const wire::LeaveQueue& given) {
    forget(peer.account());
    rooms_.callOff(peer.account(), given.wishId.value_or(""));
}

void Matchmaking::forget(std::string_view user) {
    endWaits([&](const Waiting& each) { return each.player.id == user; });
}

std::size_t Matchmaking::endWaits(const std::function<bool(const Waiting&)>& isMeant) {
    return std::erase_if(waiting_, [&](const Waiting& each) {
        if (!isMeant(each)) return false;
        if (each.isAsked) takeBack(each);
        return true;
    });
}

void Matchmaking::begin(const Waiting& first, const Waiting& second) {
    MatchKind kind{.isRanked = first.isRanked,
                   .isSealed = first.player.run > 0,
                   .isFromMatchmaking = first.opponent.empty()};
    if (!first.gameMode.empty()) kind.gameMode = first.gameMode;
    // Whoever plays with somebody has thought better of declining.
    declined_.erase({first.player.id, second.player.id});
    declined_.erase({second.player.id, first.player.id});
    open(kind, {first.player, second.player});
}

void Matchmaking::open(const MatchKind& kind, const std::array<Player, 2>& players) {
    for (const Player& player : players) {
        if (player.isComputer) continue;
        forget(player.id);
        endChallengesOf(player.id, BUSY);
    }
    rooms_.open(kind, players);
}

void Matchmaking::endLongWaits() {
    forgetAbsent();
    const double now = machine_.clock.seconds();
    for (const Waiting& each : waiting_) {
        if (!each.opponent.empty() || now < each.since + CHOOSY_FOR) continue;
        if (const Waiting* other = nearest(each)) return begin(Waiting(each), Waiting(*other));
    }
    const auto found = std::ranges::find_if(waiting_, [&](const Waiting& each) {
        return each.opponent.empty() && now >= each.since + longestWait(each);
    });
    if (found == waiting_.end()) return;
    const Waiting waiting = *found;
    Player opponent = computerAgainst(waiting.player);
    opponent.name = nameAgainst(waiting.player);
    opponent.rank = waiting.player.rank;
    opponent.points = waiting.player.points;
    const bool isSealed = waiting.player.run > 0;
    if (isSealed) drafts_.equipComputer(opponent, waiting.player);
    open({.isRanked = waiting.isRanked, .isSealed = isSealed, .isFromMatchmaking = true},
         {waiting.player, opponent});
}

void Matchmaking::practice(Peer& peer, const wire::PracticeMatch& wish) {
    const auto player = playerOf(peer, {.deck = wish.deck});
    if (!player) return;
    open({.hasClock = false, .wishId = wish.wishId},
         {*player, computerAgainst(*player, wish.practiceOpponent)});
}

void Matchmaking::playScenario(Peer& peer, const wire::ScenarioMatch& wish) {
    const auto player = playerOf(peer, {.deck = wish.deck});
    if (!player) return;
    const std::string& scenario = wish.scenario;
    std::array players = {*player, computerAgainst(*player)};
    if (!equipForScenario(newestTables(), scenario, players)) {
        return peer.send(wire::EnterQueueFailed{.errorCode = "noScenario"});
    }
    open({.scenario = scenario, .hasClock = false, .wishId = wish.wishId}, players);
}

}  // namespace server

/*
 * Plays a match between two clients and a server in one process and checks that all three agree.
 * After login and queueing, the main loop lets time pass, then lets both clients act; once both
 * have begun the same new turn, it compares their boards with the server's, and after the match
 * the winners too. Waits are measured on ann's clock, which moves on through `pass`. Checks report
 * through a string that is empty when nothing is wrong.
 */
#include "labs/match/Duel.h"

#include <algorithm>

#include "rules/play/turns/VictoryManager.h"
#include "server/machine/LogText.h"
#include "server/matches/DeckBook.h"
#include "server/matches/Room.h"
#include "server/matches/Rooms.h"

namespace lab {

namespace {

constexpr double LOGIN = 30;
constexpr double LONGEST_MATCH = 4 * 3600;
/// What each side counts for itself.
constexpr const char* OWN_KEYS[] = {"actionOrdinals", "v2BeginGameRequired", "turnExpiresIn",
                                    "startingPicks", "handCount"};

std::string comparable(const std::string& board) {
    json::value state = *platform::parseJson(board);
    for (const char* key : OWN_KEYS) platform::eraseKey(state.get_object(), key);
    // Whose hand comes first means nothing.
    for (const char* key : {"spellHand", "spellList", "resources"}) {
        std::ranges::sort(state.at(key).get_array(), {}, [](const json::value& entry) {
            return std::string(entry.at("owner").get_string());
        });
    }
    return platform::writeJson(state);
}

}  // namespace

// The seeds lie five apart because a `Duelist` uses its seed and the next two: seed 3 gives 30 to
// 32 for ann and 35 to 37 for ben. Ben's is odd whenever the duel's is, too, since ten times any
// seed is even, so ben gets the slow screen.
Duel::Duel(std::uint64_t seed, const std::string& content, bool hasFaults)
    : ann(network, seed * 10), ben(network, seed * 10 + 5), troubles_(seed), hasFaults_(hasFaults) {
    server.seed = seed;
    if (hasFaults) server.file = folder_.path / "server.db";
    server.packVersion("v2", content);
    const auto tables = platform::parseJson(content);
    const server::DeckBook book(tables->get_object());
    // Each pair of ready-made decks meets once in as many seeds.
    const std::size_t count = book.all().size();
    // With 4 decks, seed 6 gives ann deck 2 and ben deck 1; seeds 0 to 15 go through all 16 pairs.
    decks_ = {book.all()[seed % count].id, book.all()[seed / count % count].id};
    server.start();
    ann.connect(server.ports);
    ben.connect(server.ports);
}

// The step ends at the earliest tween of either client, so none is jumped over, and both advance
// by the same step to stay in one time.
void Duel::pass(double longest) {
    network.poll();
    double step = longest;
    for (Duelist* one : {&ann, &ben}) step = std::min(step, one->tweener.next().value_or(step));
    for (Duelist* one : {&ann, &ben}) {
        one->tweener.advance(step);
        network.poll();
    }
}

void Duel::wakeBoth() {
    for (Duelist* one : {&ann, &ben}) one->stage.setActive(true);
}

void Duel::breakSomething() {
    const double now = ann.clock.seconds();
    // Asked before the early return, so that a silence ends on time even when no new trouble is
    // due.
    if (now >= pluggedInAt_) network.plugIn(true);
    if (now < nextTrouble_) return;
    nextTrouble_ = now + 60 * troubles_.uniform();
    // A player put to sleep by an earlier trouble sleeps until the next one at the latest.
    wakeBoth();
    Duelist& one = troubles_.below(2) == 0 ? ann : ben;
    switch (troubles_.below(6)) {
        case 0:
            return network.cutAll();
        case 1:
            return server.start();
        case 2:
            if (one.turn() >= 0 && !one.isOver()) one.leave();
            return;
        case 3:
            return one.stage.setActive(false);
        // Both 4 and 5 end here, so silence is twice as likely as each other trouble.
        default:
            network.plugIn(false);
            // The product favours short silences: two draws of 0.5 give 5 seconds, not 10.
            pluggedInAt_ = now + 20 * troubles_.uniform() * troubles_.uniform();
    }
}

bool Duel::wait(const std::function<bool()>& over, double longest) {
    const double end = ann.clock.seconds() + longest;
    while (!over() && ann.clock.seconds() < end) pass(0.1);
    return over();
}

void Duel::rest(double seconds) {
    (void)wait([] { return false; }, seconds);
}

std::string Duel::play(int untilTurn) {
    if (!wait([this] { return ann.isReady() && ben.isReady(); }, LOGIN)) return "no login";
    ann.enterQueue(decks_[0]);
    ben.enterQueue(decks_[1]);
    const auto isShown = [](Duelist& one) {
        return one.get<quill::MatchModel>().current() != nullptr;
    };
    if (!wait([&] { return isShown(ann) && isShown(ben); }, LOGIN)) return "no match";
    const double end = ann.clock.seconds() + LONGEST_MATCH;
    int compared = -1;
    while (!ann.isOver() || !ben.isOver()) {
        if (ann.clock.seconds() > end) return "no end: " + ann.describe() + "; " + ben.describe();
        if (hasFaults_) breakSomething();
        pass(hasFaults_ ? 0.1 : 1);
        // Clients act only in the turn that was compared last. In a new turn both hold still until
        // their boards have been compared, otherwise one could already have changed its own.
        for (Duelist* one : {&ann, &ben}) one->play(compared);
        // `turn` is -1 while something moves, which is never above `compared`, so boards are
        // compared only at rest.
        if (ann.turn() != ben.turn() || ann.turn() <= compared) continue;
        compared = turns_ = ann.turn();
        if (std::string error = compare(); !error.empty() || compared >= untilTurn) return error;
    }
    if (std::string error = compare(); !error.empty()) return error;
    // Both may have given up at once.
    network.plugIn(true);
    wakeBoth();
    (void)wait([this] { return winners().empty(); }, 120);
    return winners();
}

std::string Duel::winners() {
    server::Room* room = server.rooms().find(ann.get<quill::MatchModel>().currentId());
    const std::string truth = room ? room->winner() : "none";
    const std::string anns = ann.get<quill::VictoryManager>().quickVictor();
    const std::string bens = ben.get<quill::VictoryManager>().quickVictor();
    if (anns == truth && bens == truth) return {};
    return "winner " + truth + ", for ann " + anns + ", for ben " + bens;
}

std::string Duel::compare() {
    if (!ann.errors.empty()) return "error: " + ann.errors.front();
    if (!ben.errors.empty()) return "error: " + ben.errors.front();
    // Who gives up a match that they have won by then has to see it.
    const auto tells = [log = server.log()](const char* text) {
        return log.find(text) != log.npos;
    };
    // A client may load the board anew only after faults, a timeout or a refused surrender;
    // otherwise a resync is an error even if the boards agree again.
    const bool mayReload =
        hasFaults_ || tells("has taken too long") || tells("can't do {\"type\":\"surrender\"");
    if (!mayReload && ann.resyncs + ben.resyncs > 0) return "a client no longer trusts its board";
    if (ann.hasGivenUp || ben.hasGivenUp) return {};
    const std::string board = comparable(ann.board());
    for (const std::string& other : {comparable(ben.board()), comparable(boardOfServer())}) {
        if (other != board)
            return "boards differ in turn " + std::to_string(turns_) +
                   server::difference(board, other);
    }
    return {};
}

std::string Duel::boardOfServer() {
    server::Room* room = server.rooms().find(ann.get<quill::MatchModel>().currentId());
    return room ? platform::writeJson(room->state().save()) : "{}";
}

}  // namespace lab

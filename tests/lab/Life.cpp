/*
 * Lives the days of some players against a real server in simulated time, and checks after each
 * round of deeds that client and server agree. The constructor starts the server and lets
 * everybody arrive; live then runs the days, each made of matches, rounds of deeds and a new
 * beginning for the clients. Waiting goes through settle, which calls pass to move the network and
 * all clocks by the same steps, and which also throws in the faults. What is wrong ends in
 * complain, whose count stops the run at 20.
 */
#include "tests/lab/Life.h"

#include <fmt/core.h>

#include <algorithm>
#include <chrono>
#include <limits>
#include <utility>

#include "base/JsonLists.h"
#include "server/matches/Player.h"
#include "server/matches/Room.h"
#include "server/matches/Rooms.h"
#include "server/storage/Database.h"

namespace lab {

namespace {

constexpr double LONGEST_DEED = 120;  // seconds
constexpr const char* VERSION = "v2";
// No time reaches it, so the comparison with pluggedInAt_ in settle stays false while the line is
// whole.
constexpr double NEVER = std::numeric_limits<double>::infinity();
constexpr int DEEDS_A_DAY = 8;
constexpr int MATCHES_A_DAY = 5;
constexpr std::int64_t DAY = 24 * 3600 * 1000;  // milliseconds

/// What clients show of the server's book.
constexpr const char* SHOWN =
    "SELECT kind, name, amount FROM belongings WHERE account = ? AND amount > 0 "
    "AND kind IN ('card', 'pack', 'castle', 'faction', 'deckSlot', 'points', 'silver')";

}  // namespace

Life::Life(const LifeOptions& options, json::object content)
    : content_(std::make_shared<json::object>(std::move(content))),
      dice_(options.seed),
      options_(options) {
    server_.seed = options.seed;
    server_.file = folder_.path / "server.db";
    server_.packVersion(VERSION, platform::writeJson(*content_));
    server_.start();
    for (int i = 0; i < options.players; ++i) {
        houses_.push_back({makeVillager()});
        houses_.back().villager->arrive(server_.ports);
    }
}

std::unique_ptr<Villager> Life::makeVillager() {
    return std::make_unique<Villager>(network_, dice_.below(1 << 30), VERSION, content_);
}

void Life::beginAnew(House& house) {
    // Without a server nobody gets that far.
    if (house.villager->userId().empty()) return;
    // The old client stays alive in before until the new one has taken over its files and token.
    // The new one draws a seed of its own, so it does not repeat the choices of the old.
    const auto before = std::exchange(house.villager, makeVillager());
    house.villager->clock.setWallTime(clock_.wallTime());
    house.villager->comeBack(server_.ports, *before);
}

void Life::complain(const std::string& what) {
    if (differences_++ < 20) {
        fmt::print("seed {}, day {}, act {}: {}\n", options_.seed, day_, acts_, what);
    }
}

// Moves time on to the next timer of anybody, but by no more than longest: with 0.1 and timers due
// in 0.04 and 3 seconds, the step is 0.04. The network is polled before, as messages may set
// timers, and after, as timers may send.
void Life::pass(double longest) {
    network_.poll();
    double step = std::min(longest, tweener_.next().value_or(longest));
    for (House& house : houses_) {
        step = std::min(step, house.villager->tweener.next().value_or(step));
    }
    // A timer that is due now would give a step of 0, and the time limits in settle would not come
    // nearer.
    step = std::max(step, 0.01);
    tweener_.advance(step);
    for (House& house : houses_) house.villager->tweener.advance(step);
    network_.poll();
}

void Life::settle() {
    const double end = clock_.seconds() + LONGEST_DEED;
    // Both are needed: a client may be quiet while what it shows is still behind the server.
    const auto isDone = [this](House& house) {
        return house.villager->isQuiet() && difference(house).empty();
    };
    // Once in the middle of it, and sometimes while clients try again.
    for (bool isFirst = true; isFirst || !std::ranges::all_of(houses_, isDone); isFirst = false) {
        if (clock_.seconds() >= end) break;
        if (options_.hasFaults && (isFirst || dice_.below(30) == 0)) breakSomething();
        pass(0.1);
        if (clock_.seconds() >= pluggedInAt_) plugIn();
    }
    // A line that is still pulled is put back here, whatever its time, so that the last wait runs
    // without new faults.
    plugIn();
    // After a break clients ask for their belongings again, and later once more.
    const double later = clock_.seconds() + LONGEST_DEED;
    while (!std::ranges::all_of(houses_, isDone) && clock_.seconds() < later) pass(0.5);
}

/// No connection survives the loss of what went through it.
void Life::plugIn() {
    // Does nothing unless breakSomething has pulled the line, and forgets the time, so that a
    // second call has no effect.
    if (std::exchange(pluggedInAt_, NEVER) == NEVER) return;
    network_.plugIn(true);
    network_.cutAll();
}

/// Most of it happens between a request and its answer.
void Life::breakSomething() {
    // Draws 0 to 11. From 7 on nothing breaks, so 5 of 12 draws pass without a fault.
    switch (dice_.below(12)) {
        case 0:
            return network_.cutAll();
        case 1:
        case 2:
            return network_.post([this] { network_.cutAll(); });
        case 3:
            pluggedInAt_ = clock_.seconds() + 12 * dice_.uniform();
            return network_.plugIn(false);
        case 4:
            pluggedInAt_ = clock_.seconds() + 12 * dice_.uniform();
            return network_.post([this] { network_.plugIn(false); });
        case 5:
            // The cut is posted and polled first, so that the old connections are gone before the
            // server starts anew on the same file.
            network_.post([this] { network_.cutAll(); });
            network_.poll();
            return server_.start();
        case 6:
            network_.post([this] { network_.cutAll(); });
            network_.poll();
            return beginAnew(houses_[dice_.below(houses_.size())]);
        default:
            return;
    }
}

bool Life::live() {
    using namespace std::chrono;
    const auto begin = steady_clock::now();
    settle();
    for (day_ = 1; day_ <= options_.days && differences_ < 20; ++day_) liveOneDay();
    fmt::print("days={} acts={} differences={} lost={} doubled={} seconds={:.0f}\n", options_.days,
               acts_, differences_, lost_, doubled_,
               duration<double>(steady_clock::now() - begin).count());
    return differences_ + lost_ + doubled_ == 0;
}

void Life::liveOneDay() {
    playMatches();
    for (int i = 0; i < DEEDS_A_DAY; ++i) {
        for (House& house : houses_) {
            // Somebody still busy keeps the name of the deed before, so that a complaint names
            // what has not ended.
            if (!house.villager->isQuiet()) continue;
            house.deed = house.villager->act();
            if (!house.deed.empty()) ++acts_;
        }
        settle();
        compareAll();
    }
    beginNextDay();
}

/// Who wins is drawn. All else about a match is real.
void Life::playMatches() {
    for (int i = 0; i < MATCHES_A_DAY; ++i) {
        // Neighbours play each other: 10 houses make 5 pairs, so 25 matches a day. With an odd
        // number the last house plays none.
        for (std::size_t one = 0; one + 1 < houses_.size(); one += 2) {
            const std::string ids[] = {houses_[one].villager->userId(),
                                       houses_[one + 1].villager->userId()};
            if (ids[0].empty() || ids[1].empty()) continue;
            server_.rooms().open({}, {server::Player{.id = ids[0]}, server::Player{.id = ids[1]}});
            // Relies on the store listing the match just opened last.
            const auto match = server_.rooms().store().unfinished(ids[0]).back();
            server_.rooms().find(match)->surrender(ids[dice_.below(2)]);
        }
    }
    settle();
}

void Life::beginNextDay() {
    clock_.setWallTime(clock_.wallTime() + DAY);
    // Everybody begins anew and hears what time it is.
    for (House& house : houses_) beginAnew(house);
    settle();
    checkBook();
}

void Life::compareAll() {
    for (House& house : houses_) {
        // The exchange empties the list, so that an error is complained of once.
        for (const std::string& error : std::exchange(house.villager->errors, {})) {
            complain(house.deed + ": " + error);
        }
        if (!house.villager->isQuiet()) complain(house.deed + " without an end");
        const std::string wrong = difference(house);
        if (!wrong.empty()) complain(house.deed + ":" + wrong);
    }
}

// Compares two maps whose keys are kind, space and name. For decks the copies of a card are
// counted: two of card x in deck 7 give the key "deck 7x" the value 2. Villager::belongings must
// build the same keys, and a deck without cards has none on either side.
std::string Life::difference(House& house) {
    std::map<std::string, std::int64_t> truth;
    for (const server::Row& row : server_.database().rows(SHOWN, {house.villager->userId()})) {
        truth[row.text(0) + " " + row.text(1)] = row.number(2);
    }
    for (const server::Row& row : server_.database().rows(
             "SELECT id, cards FROM decks WHERE account = ?", {house.villager->userId()})) {
        for (const std::string& card : quill::readTexts(*platform::parseJson(row.text(1)))) {
            ++truth["deck " + row.text(0) + card];
        }
    }
    const auto believed = house.villager->belongings();
    if (believed == truth) return {};
    std::string what;
    for (const auto& [name, amount] : truth) {
        const auto own = believed.find(name);
        const std::int64_t seen = own == believed.end() ? 0 : own->second;
        if (seen != amount) what += fmt::format(" {} is {}, shown {};", name, amount, seen);
    }
    // What only the client believes in has no key in truth, so the loop above passes it over.
    for (const auto& [name, amount] : believed) {
        if (!truth.contains(name)) what += fmt::format(" {} is 0, shown {};", name, amount);
    }
    return what;
}

void Life::checkBook() {
    auto& database = server_.database();
    // EXCEPT leaves the sums that have no equal row in belongings, so each row here is a mismatch.
    for (const server::Row& row : database.rows(
             "SELECT account, kind, name, sum(amount) AS total FROM book GROUP BY 1, 2, 3 "
             "EXCEPT SELECT account, kind, name, amount FROM belongings")) {
        complain(fmt::format("the book of {} says {} {} {}", row.text(0), row.text(3), row.text(1),
                             row.text(2)));
    }
    for (const server::Row& row :
         database.rows("SELECT account, kind, count(*) AS total FROM packs GROUP BY 1, 2 "
                       "EXCEPT SELECT account, name, amount FROM belongings WHERE kind = 'pack'")) {
        complain(fmt::format("{} has {} {} on the shelf", row.text(0), row.text(2), row.text(1)));
        ++lost_;
    }
    // Each act has paid at most once.
    for (const server::Row& row :
         database.rows("SELECT account, why, act FROM book WHERE kind = 'points' AND amount < 0 "
                       "GROUP BY 1, 2, 3 HAVING count(*) > 1")) {
        complain(fmt::format("{} has paid twice for {} {}", row.text(0), row.text(1), row.text(2)));
        ++doubled_;
    }
}

}  // namespace lab

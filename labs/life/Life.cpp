/*
 * Runs simulated players against a real server for a number of days, disturbs their connections,
 * and checks that every client ends up showing what the server holds. The constructor starts the
 * server and lets the players arrive; live() then goes through the days. Matches and deeds are
 * followed by settle(), which lets simulated time pass until clients and server agree, or
 * complains. pass() is where that time moves, for all devices together. Differences, losses and
 * doubled bookings are counted along the way, and live() succeeds only when all three are 0.
 */
#include "labs/life/Life.h"

#include <fmt/core.h>

#include <algorithm>
#include <chrono>
#include <fstream>
#include <sstream>
#include <utility>

#include "client/core/friends/UserFriendsModel.h"
#include "client/framework/identity/Auth.h"
#include "labs/life/Shown.h"
#include "server/draft/Drafts.h"
#include "server/matches/DeckBook.h"
#include "server/matches/MatchNews.h"
#include "server/matches/Player.h"
#include "server/matches/Room.h"
#include "server/matches/Rooms.h"
#include "server/storage/Database.h"

namespace lab {

namespace {

// In simulated time. settle() grants it twice, once with disturbances and once without, before it
// complains.
constexpr double LONGEST_DEED = 120;  // seconds
// Later than any time on the clock, so the cable counts as plugged in while pluggedInAt_ has this
// value.
constexpr double NEVER = std::numeric_limits<double>::infinity();
constexpr double LONGEST_MATCH = 4 * 3600;
constexpr const char* VERSION = "v2";
constexpr int DEEDS_A_DAY = 8;
constexpr int MATCHES_A_DAY = 3;
// Beyond this complaints are counted but not printed, and live() begins no further day.
constexpr int MOST_COMPLAINTS = 20;
constexpr std::int64_t DAY = 24 * 3600 * 1000;  // milliseconds

/// Clients keep messages that the server has forgotten.
bool mayBeMore(std::string_view name) { return name.starts_with("message "); }

}  // namespace

Life::Life(const LifeOptions& options, json::object content)
    : secrets_(options.seed),
      village_{.network = tapped_,
               .version = VERSION,
               .content = std::make_shared<json::object>(std::move(content)),
               .people = options.players},
      dice_(options.seed),
      options_(options) {
    // The file, the codes and the content are in place before the server starts. Its ports are
    // known only afterwards, and villagers and vandals need them.
    server_.file = folder_.path / "server.db";
    std::ofstream(folder_.path / "codes.json") << platform::writeJson(village_.codes());
    server_.packVersion(VERSION, platform::writeJson(*village_.content));
    server_.start();
    village_.ports = server_.ports;
    // Before the players arrive, so that the vandals overhear their first messages too.
    if (options.hasVandals) letVandalsIn();
    for (int i = 0; i < options.players; ++i) {
        houses_.push_back({makeVillager()});
        houses_.back().villager->arrive();
    }
}

void Life::complain(const std::string& what) {
    if (differences_++ < MOST_COMPLAINTS) {
        fmt::print("seed {}, day {}, act {}: {}\n", options_.seed, day_, acts_, what);
    }
}

// ---- Time ----

void Life::pass(double longest) {
    // Everything that has a time of its own has to be in this list: a device left out would stand
    // still while the others go on. Former devices and duelists are there only for a while.
    std::vector<platform::Tweener*> tweeners = {&tweener_};
    for (House& house : houses_) {
        tweeners.push_back(&house.villager->tweener);
        if (house.former) tweeners.push_back(&house.former->tweener);
    }
    for (Duelist* duelist : duelists_) tweeners.push_back(&duelist->tweener);
    // Before the next events are asked for, because what arrives can set new timers.
    network_.poll();
    double step = longest;
    // Goes no further than the nearest event. With at most 0.1 and something due in 0.03, all
    // advance by 0.03.
    for (const auto* each : tweeners) step = std::min(step, each->next().value_or(step));
    // Something due right now would make the step 0, and the loops that wait for the clock would
    // not end.
    step = std::max(step, 0.01);
    for (auto* each : tweeners) each->advance(step);
    // Delivers what the devices have just sent, without waiting for the next step.
    network_.poll();
}

void Life::settle() {
    for (House& house : houses_) house.isSettled = false;
    const double end = clock_.seconds() + LONGEST_DEED;
    // Once in the middle of it, and sometimes while clients try again.
    for (bool isFirst = true; isFirst || !isSettled(); isFirst = false) {
        if (clock_.seconds() >= end) break;
        // The first round tries a disturbance in any case, later ones in one of 30.
        if (options_.hasFaults && (isFirst || dice_.below(30) == 0)) breakSomething();
        for (const auto& vandal : vandals_) vandal->act();
        pass(0.1);
        if (clock_.seconds() >= pluggedInAt_) plugIn();
    }
    // Whatever is still unplugged gets its connection back here, so the second wait is without new
    // disturbances.
    plugIn();
    // After a break clients ask for their belongings again, and later once more.
    const double later = clock_.seconds() + LONGEST_DEED;
    while (!isSettled() && clock_.seconds() < later) pass(0.5);
    for (House& house : houses_) {
        story_.push_back(fmt::format("day {}, second {:.2f}: {} {}", day_, clock_.seconds(),
                                     house.villager->userId(), house.deed));
        complainOf(house);
        // The old device stayed in use until now, so that it could get in the way of the new one.
        // It goes only after the check.
        house.former.reset();
    }
}

// Stops at the first house that is not settled; those behind it are looked at in a later round.
bool Life::isSettled() {
    // What others change later is seen the next time.
    return std::ranges::all_of(houses_,
                               [this](House& house) { return house.isSettled || look(house); });
}

bool Life::look(House& house) {
    // While a villager is still busy, its own description stands as what is wrong, so a deed that
    // hangs is reported with its state when time is up.
    house.wrong = house.villager->isQuiet() ? difference(house) : house.villager->describe();
    return house.isSettled = house.wrong.empty();
}

/// No connection survives the loss of what went through it.
void Life::plugIn() {
    // Does nothing unless something was unplugged, so settle() can call it again at its end.
    if (std::exchange(pluggedInAt_, NEVER) == NEVER) return;
    network_.plugIn(true);
    network_.cutAll();
}

/// Most of it happens between a request and its answer.
void Life::breakSomething() {
    // Seven of the twelve numbers disturb something, the other five leave all as it is.
    switch (dice_.below(12)) {
        case 0:
            return network_.cutAll();
        case 1:
        case 2:
            // Posted and not done at once, so it happens while the network is being polled, among
            // the messages under way.
            return network_.post([this] { network_.cutAll(); });
        case 3:
            // Between 0 and 12 seconds from now: a draw of 0.5 gives 6. settle() watches for this
            // moment.
            pluggedInAt_ = clock_.seconds() + 12 * dice_.uniform();
            return network_.plugIn(false);
        case 4:
            pluggedInAt_ = clock_.seconds() + 12 * dice_.uniform();
            return network_.post([this] { network_.plugIn(false); });
        case 5:
            network_.post([this] { network_.cutAll(); });
            // Carries out the posted cut, and delivers what was under way, before the server
            // starts anew.
            network_.poll();
            return server_.start();
        case 6:
            network_.post([this] { network_.cutAll(); });
            network_.poll();
            return beginAnew(anyHouse());
        default:
            return;
    }
}

void Life::letVandalsIn() {
    for (std::uint64_t number = 1; number <= 2; ++number) {
        // Vandals get the network itself and players the tapped one, so the vandals hear the
        // players and not each other.
        vandals_.push_back(std::make_unique<Vandal>(network_, server_.ports, dice_.below(1 << 30)));
    }
    tapped_.said = [this](std::uint16_t port, const json::object& message) {
        for (const auto& vandal : vandals_) vandal->overhear(port, message);
    };
}

// ---- Days ----

bool Life::live() {
    using namespace std::chrono;
    const auto begin = steady_clock::now();
    // Lets the arrivals finish, since the statement below reaches only accounts that exist by
    // then.
    settle();
    // Quests are only for those who know the game.
    server_.database().run("INSERT INTO won_scenarios SELECT id, 'nux_5' FROM accounts");
    for (day_ = 1; day_ <= options_.days && differences_ < MOST_COMPLAINTS; ++day_) liveOneDay();
    fmt::print("book:{}\n", truth_.reasons());
    // The loop leaves day_ one past the last day lived, also when complaints ended it early.
    fmt::print("days={} acts={} differences={} lost={} doubled={} seconds={:.0f}\n", day_ - 1,
               acts_, differences_, lost_, doubled_,
               duration<double>(steady_clock::now() - begin).count());
    return differences_ + lost_ + doubled_ == 0;
}

void Life::liveOneDay() {
    drawMatches();
    playMatch(anyHouse(), anyHouse());
    for (int i = 0; i < DEEDS_A_DAY; ++i) {
        // An empty deed means that the house is free in this round. Moving and swapping fill it
        // in, and the loop below then passes that house over.
        for (House& house : houses_) house.deed.clear();
        if (dice_.below(4) == 0) move(anyHouse());
        if (dice_.below(4) == 0) swap(anyHouse(), anyHouse());
        for (House& house : houses_) {
            if (!house.deed.empty() || !house.villager->isQuiet()) continue;
            house.deed = house.villager->act();
            // A villager that found nothing to do returns an empty deed, which is no act.
            if (!house.deed.empty()) ++acts_;
        }
        settle();
    }
    beginNextDay();
}

/// Who wins is drawn. All else about a match is real.
void Life::drawMatches() {
    for (int i = 0; i < MATCHES_A_DAY; ++i) {
        // Neighbours play each other. With an odd number of houses the last has no drawn match.
        for (std::size_t one = 0; one + 1 < houses_.size(); one += 2) {
            // The first round of the day is sealed and unranked, the others are ranked.
            drawMatch({&houses_[one], &houses_[one + 1]}, i > 0);
        }
        settle();
    }
}

void Life::drawMatch(std::array<House*, 2> houses, bool isRanked) {
    std::array<server::Player, 2> players;
    for (std::size_t i = 0; i < players.size(); ++i) {
        players[i].id = houses[i]->villager->userId();
        // Whoever is in no tournament helps out.
        if (!isRanked) server_.drafts().equip(players[i]);
    }
    server_.rooms().open({.isRanked = isRanked, .isSealed = !isRanked}, players);
    // Counters are reported while the match is still open; the surrender below closes it.
    for (const server::Player& player : players) tellOfMatch(player.id);
    const auto match = server_.rooms().store().unfinished(players[0].id).back();
    // Whoever is drawn here surrenders and so loses.
    server_.rooms().find(match)->surrender(players[dice_.below(2)].id);
    for (House* house : houses) house->villager->hearResult(match);
}

void Life::tellOfMatch(const std::string& player) {
    for (const char* counter : {"play", "walk", "beat", "heal", "hit"}) {
        // An amount from 1 to 30, so no counter is reported with 0.
        server_.matchNews().done(player, {},
                                 {.counter = counter, .amount = std::int32_t(1 + dice_.below(30))});
    }
}

void Life::playMatch(House& one, House& other) {
    // Both houses are drawn independently and may be the same, which makes no match.
    if (&one == &other) return;
    // They would be somebody's opponents.
    for (const auto& vandal : vandals_) {
        while (!vandal->isHeard()) pass(0.1);
        vandal->leave();
    }
    const server::DeckBook decks(*village_.content);
    std::array<std::unique_ptr<Duelist>, 2> pair;
    const std::string ids[] = {one.villager->userId(), other.villager->userId()};
    const auto& friends = one.villager->get<quill::UserFriendsModel>().ids();
    const bool areFriends = std::ranges::count(friends, ids[1]) > 0;
    for (std::size_t i = 0; i < pair.size(); ++i) {
        Villager& player = *(i == 0 ? one : other).villager;
        pair[i] = std::make_unique<Duelist>(tapped_, dice_.below(1 << 30));
        pair[i]->clock.setWallTime(clock_.wallTime());
        // The duelist enters the player's own account with the player's token, while the
        // villager's client still exists. That is why both houses begin anew after the match.
        pair[i]->comeBack(village_.ports, ids[i], player.get<quill::Auth>().getToken());
        std::string deck = player.anyUsableDeck();
        // A player without a usable deck takes one of those that the content provides.
        if (deck.empty()) deck = decks.all()[dice_.below(decks.all().size())].id;
        areFriends ? pair[i]->challenge(ids[1 - i], deck) : pair[i]->enterQueue(deck);
        // Lets pass() move the duelist's time. These are bare pointers into `pair`, so the list
        // has to be emptied before this method ends.
        duelists_.push_back(pair[i].get());
    }
    const double end = clock_.seconds() + LONGEST_MATCH;
    for (int turn = -1; !pair[0]->isOver() || !pair[1]->isOver();) {
        if (clock_.seconds() > end) {
            complain(fmt::format("a match without an end: {}; {}", pair[0]->describe(),
                                 pair[1]->describe()));
            break;
        }
        pass(1);
        for (const auto& player : pair) player->play(turn);
        // Moves on only when both sides see the same turn: if one is at 4 and the other still at
        // 3, both are asked again with the old number.
        if (pair[0]->turn() == pair[1]->turn()) turn = std::max(turn, pair[0]->turn());
    }
    duelists_.clear();
    for (House* house : {&one, &other}) {
        beginAnew(*house);
        house->deed = "comes home from a match";
    }
    settle();
}

void Life::beginNextDay() {
    clock_.setWallTime(clock_.wallTime() + DAY);
    for (House& house : houses_) {
        house.deed = "sleeps";
        // Clients do not follow the village clock by themselves, so each is set by hand.
        house.villager->clock.setWallTime(clock_.wallTime());
        if (dice_.below(3) == 0) beginAnew(house);
    }
    // The others hear what time it is when they come back.
    network_.cutAll();
    settle();
    // It takes longer with each day.
    if (day_ % 7 == 0 || day_ == options_.days) checkBook();
    checkServer();
}

// ---- Devices ----

std::unique_ptr<Villager> Life::makeVillager() {
    auto villager = std::make_unique<Villager>(village_, dice_.below(1 << 30));
    villager->clock.setWallTime(clock_.wallTime());
    return villager;
}

void Life::beginAnew(House& house) {
    // The old villager lives until the end of this method, because the new one takes over from it
    // in comeBack().
    const auto before = std::exchange(house.villager, makeVillager());
    house.villager->comeBack(*before);
    // Whoever logs in later would end what the player does elsewhere.
    house.isSettled = false;
}

void Life::move(House& house) {
    const std::string name = house.villager->loginName();
    // Without a login name there is no way to enter from a new device, and a house keeps only one
    // former device at a time.
    if (name.empty() || house.former) return;
    house.former = std::exchange(house.villager, makeVillager());
    house.villager->logIn(name);
    house.deed = "moves";
}

void Life::swap(House& one, House& other) {
    // Both names are read before anyone logs in, since a login can change what loginName()
    // returns.
    const std::string names[] = {one.villager->loginName(), other.villager->loginName()};
    if (names[0].empty() || names[1].empty()) return;
    one.villager->logIn(names[1]);
    // Some come back to their own account.
    if (&one != &other) other.villager->logIn(names[0]);
    one.deed = other.deed = "plays as somebody else";
}

// ---- What is right ----

void Life::complainOf(House& house) {
    // Takes the errors out while reading them, so none is reported again after the next deed.
    for (const std::string& error : std::exchange(house.villager->errors, {})) {
        complain(house.deed + ": " + error);
    }
    if (!house.wrong.empty()) complain(house.deed + ":" + house.wrong);
}

std::string Life::difference(House& house) {
    const auto truth = truth_.of(*house.villager);
    const auto believed = shownBy(*house.villager);
    if (believed == truth) return {};
    std::string what;
    for (const auto& [name, amount] : truth) {
        const auto own = believed.find(name);
        // A name that the client does not show counts as 0, so it is only a difference when the
        // server has some of it. With 50 points on the server and 30 shown, the text is " points
        // is 50, shown 30;".
        const std::int64_t seen = own == believed.end() ? 0 : own->second;
        if (seen != amount) what += fmt::format(" {} is {}, shown {};", name, amount, seen);
    }
    for (const auto& [name, amount] : believed) {
        // Names known to the server were dealt with above. Old messages are let through here, so
        // the result can be empty although the two maps differ.
        if (truth.contains(name) || mayBeMore(name)) continue;
        what += fmt::format(" {} is 0, shown {};", name, amount);
    }
    return what;
}

void Life::checkBook() {
    for (const Truth::Fault& fault : truth_.faults()) {
        complain(fault.what);
        // A fault raises the complaints and, depending on its kind, one of these two as well.
        lost_ += fault.kind == Truth::Fault::LOST;
        doubled_ += fault.kind == Truth::Fault::DOUBLED;
    }
}

void Life::checkServer() {
    std::istringstream log(server_.log());
    for (std::string line; std::getline(log, line);) {
        // Any error in the server's log is a complaint, even if every client shows the right
        // things.
        if (line.find("[error]") != line.npos) complain(line);
    }
    for (const auto& vandal : vandals_) {
        for (const std::string& error : std::exchange(vandal->errors, {})) complain(error);
    }
}

}  // namespace lab

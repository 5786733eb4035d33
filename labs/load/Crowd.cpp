/*
 * Measures how a real server process carries many matches at once, and how they survive its
 * restart. Crowd makes two accounts for each match, starts the server and fetches the content once
 * for all players. Then a few threads, each with its own network, live the lives of their Seats,
 * which queue, play and queue again. The seat that acts notes the time in the shared Record, and
 * whoever hears the action first turns it into a delay. Meanwhile the main thread sleeps, takes
 * what was recorded and prints it.
 */
#include "labs/load/Crowd.h"

#include <fmt/format.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <thread>
#include <tuple>
#include <vector>

#include "client/core/content/CMSSwitcher.h"
#include "client/framework/sockets/SocketService.h"
#include "labs/load/Accounts.h"
#include "labs/load/ServerProcess.h"
#include "labs/match/Duelist.h"
#include "platform/data/Seconds.h"
#include "platform/net/Network.h"
#include "rules/state/content/CMSModel.h"
#include "rules/state/content/Content.h"
#include "tests/support/Folder.h"

namespace {

using std::chrono::milliseconds;

// The server has the other cores.
constexpr int THREADS = 4;
// Players do several things in a row: this makes about an action a second in each match.
constexpr double BETWEEN_ACTIONS = 1.2;
// How soon a seat looks again when the last look led to no action.
constexpr double BETWEEN_LOOKS = 0.1;

/// What happened in all matches, as their players saw it.
class Record {
public:
    // Times are in seconds of the steady clock.
    struct Heard {
        std::string match;
        double at;
        double delay;
        bool isLate;  // the end of a turn whose time was over
    };

    void done(const std::string& match, const std::string& user, int ordinal, double at) {
        const std::lock_guard lock(mutex_);
        // Match, user and ordinal together name one action, and hear() looks it up by the same
        // three.
        doneAt_[{match, user, ordinal}] = at;
    }
    void hear(const json::object& message) {
        // Taken before the lock, so that waiting for other threads doesn't count as delay.
        const double at = platform::steadySeconds();
        const json::value& action = platform::member(message, "action");
        const std::string match = quill::toPlainText(platform::member(message, "matchId"));
        const std::lock_guard lock(mutex_);
        const auto done =
            doneAt_.find({match, quill::toPlainText(platform::member(action, "userId")),
                          quill::toWhole(platform::member(action, "ordinal"))});
        if (done == doneAt_.end()) return;  // heard before
        heard_.push_back(
            {match, at, at - done->second, quill::toFlag(platform::member(action, "fromTimer"))});
        doneAt_.erase(done);
    }
    /// All since the last time.
    std::vector<Heard> take() {
        const std::lock_guard lock(mutex_);
        // Only what was heard is handed over. Actions that nobody has heard yet stay in doneAt_
        // and count for the next time.
        return std::exchange(heard_, {});
    }

private:
    std::mutex mutex_;
    std::map<std::tuple<std::string, std::string, int>, double> doneAt_;
    std::vector<Heard> heard_;
};

/// What all players share, as they share this machine.
struct Town {
    // The ports, version and content are written before the threads start and only read by them,
    // so they need no lock. What changes later is atomic or guarded by the record's own mutex.
    server::Ports ports;
    std::string version;
    std::shared_ptr<const quill::Content> content;
    std::atomic<bool> isOpen = false;  // for matches
    // Counts players, so it reaches twice the number of matches.
    std::atomic<int> playing = 0;
    std::atomic<int> resyncs = 0;
    Record record;
};

/// One player after another match.
class Seat {
public:
    Seat(Town& town, platform::Network& network, const KnownAccount& account, int number)
        : town_(town), player_(network, std::uint64_t(2 * number)) {
        // All seats are given the same content object, and have it before they log in.
        player_.get<quill::CMSModel>().set(town.version, town.content);
        player_.get<quill::SocketService>().addListener("v2Action", player_.life, this,
                                                        &Seat::hear);
        player_.comeBack(town.ports, account.id, account.token);
    }

    void live(double time, double passed) {
        player_.tweener.advance(passed);
        if (time >= nextLook_) {
            // A short wait at first; noteActions() makes it longer if this look led to an action.
            nextLook_ = time + BETWEEN_LOOKS;
            if (town_.isOpen) act();
        }
        noteActions(time);
    }

private:
    void hear(const platform::Message& message) { town_.record.hear(*message); }

    void act() {
        const bool isThere = player_.get<quill::MatchModel>().current() != nullptr;
        // Adds 1 when a match has appeared since the last look, takes 1 away when it has gone, and
        // otherwise adds 0.
        town_.playing += isThere - std::exchange(isPlaying_, isThere);
        // Moves the player's count to the town's and sets it back to 0, so that nothing is counted
        // twice.
        town_.resyncs += std::exchange(player_.resyncs, 0);
        if (isThere) {
            isWaiting_ = false;
            // A later look finds no match and enters the queue again.
            if (player_.isOver()) return player_.leave();
            player_.play(player_.turn());
        } else if (!std::exchange(isWaiting_, true)) {
            // Once for each wait: isWaiting_ stays true until a match is there.
            player_.enterQueue("margin_guard");
        }
    }

    /// Counted from before the player thought of it, which takes a moment too.
    void noteActions(double time) {
        auto& model = player_.get<quill::MatchModel>();
        if (!model.matchData()) return;
        const int ordinal = model.getActionOrdinal(player_.userId());
        if (ordinal > ordinal_) nextLook_ = time + BETWEEN_ACTIONS;
        // The model gives the number of the next action. If it was 3 and is now 5, actions 3 and 4
        // were done in this look, and both get its time.
        for (; ordinal_ < ordinal; ++ordinal_) {
            town_.record.done(model.currentId(), player_.userId(), ordinal_, time);
        }
        ordinal_ = ordinal;  // from 0 in another match
    }

    Town& town_;
    lab::Duelist player_;
    double nextLook_ = 0;
    bool isWaiting_ = false;
    bool isPlaying_ = false;
    int ordinal_ = 0;
};

/// Lives the lives of many players, in real time, on one thread.
void liveFor(Town& town, const std::vector<KnownAccount>& accounts, int first,
             const std::stop_token& end) {
    const auto network = platform::makeNetwork();
    // Declared after the network, so that the seats are gone before it is.
    std::vector<std::unique_ptr<Seat>> seats;
    // Deals the accounts out in turn: with four threads, the one that begins with 1 takes 1, 5, 9
    // and so on.
    for (std::size_t i = std::size_t(first); i < accounts.size(); i += THREADS) {
        seats.push_back(std::make_unique<Seat>(town, *network, accounts[i], int(i)));
    }
    for (double last = platform::steadySeconds(); !end.stop_requested();) {
        network->poll(milliseconds(1));
        const double time = platform::steadySeconds();
        // The real time since the last round, so the clients' timers keep up even when a round
        // takes long.
        const double passed = time - std::exchange(last, time);
        // The clock is read anew for each seat. Otherwise the time that the seats before it took
        // would count as delay of its actions.
        for (const auto& seat : seats) seat->live(platform::steadySeconds(), passed);
    }
}

class Crowd {
public:
    explicit Crowd(int matches)
        : matches_(matches), accounts_(makeAccounts(folder_.path / "server.db", 2 * matches)) {
        // Only now, because the accounts had to be written while no server used the file.
        server_ = std::make_unique<ServerProcess>(folder_.path);
        town_.ports = server_->ports;
        shareContent();
    }

    void play(double seconds) {
        // Taken before anybody plays, so that measure() can tell what the matches add.
        const std::size_t idle = server_->memory();
        town_.isOpen = true;
        // The threads are stopped and joined when play() ends, while the town and the accounts
        // they refer to still exist.
        std::vector<std::jthread> threads;
        for (int i = 0; i < THREADS; ++i) {
            threads.emplace_back(
                [this, i](const std::stop_token& end) { liveFor(town_, accounts_, i, end); });
        }
        const double start = platform::steadySeconds();
        // With 100 matches this waits for 190 of 200 players. It doesn't wait for all, as some may
        // be between two matches.
        while (town_.playing < 2 * matches_ * 95 / 100)
            std::this_thread::sleep_for(milliseconds(10));
        fmt::print("nearly all play after {:.1f} s\n", platform::steadySeconds() - start);
        // Until the hands are chosen, too.
        std::this_thread::sleep_for(std::chrono::seconds(5));
        measure(seconds, idle);
        restart();
    }

private:
    void shareContent() {
        const auto network = platform::makeNetwork();
        lab::Duelist first(*network, 0);
        // Keeps this one client going until over() says so or the time is up.
        const auto live = [&](double seconds, const auto& over) {
            for (const double end = platform::steadySeconds() + seconds;
                 platform::steadySeconds() < end && !over();) {
                network->poll(milliseconds(1));
                first.tweener.advance(0.001);
            }
        };
        first.comeBack(town_.ports, accounts_[0].id, accounts_[0].token);
        // Gives the login a full second, as this condition never ends the wait early.
        live(1, [] { return false; });
        first.get<quill::CMSSwitcher>().loadLatest(
            [&](const std::string& version) { town_.version = version; });
        live(30, [&] { return !town_.version.empty(); });
        // Kept apart from the first player, who ends with this method.
        town_.content =
            std::make_shared<quill::Content>(first.get<quill::CMSModel>().get(town_.version));
    }

    void measure(double seconds, std::size_t idle) {
        // Throws away what was heard before the measuring began.
        town_.record.take();
        town_.resyncs = 0;
        const double cpu = server_->cpuSeconds();
        const double start = platform::steadySeconds();
        std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
        // Measured rather than taken from the argument, because a sleep may last longer than
        // asked.
        const double spent = platform::steadySeconds() - start;
        std::vector<double> delays;
        for (const Record::Heard& heard : town_.record.take()) delays.push_back(heard.delay);
        std::ranges::sort(delays);
        const auto within = [&](double share) {
            // In milliseconds. Of 201 sorted delays, a share of 0.5 gives number 100, and 1 gives
            // the last.
            return delays.empty() ? 0
                                  : 1000 * delays[std::size_t(share * double(delays.size() - 1))];
        };
        fmt::print(
            "{} matches, {:.2f} actions a second in each; half heard within {:.1f} ms, 99 in 100 "
            "within {:.1f} ms, all within {:.0f} ms; {} boards loaded anew\n"
            "the server was busy for {:.0f}% of the time, with {:.2f} MB a match\n",
            matches_, double(delays.size()) / spent / matches_, within(0.5), within(0.99),
            within(1), town_.resyncs.load(), 100 * (server_->cpuSeconds() - cpu) / spent,
            double(server_->memory() - idle) / matches_ / 1e6);
    }

    /// All players lose their connections at once, and want to play on.
    void restart() {
        constexpr double PATIENCE = 60;
        constexpr std::chrono::seconds A_FEW_TURNS{10};
        town_.record.take();
        std::this_thread::sleep_for(A_FEW_TURNS);
        std::set<std::string> matches;
        // What is heard in these seconds tells which matches were alive before the restart.
        for (const Record::Heard& heard : town_.record.take()) matches.insert(heard.match);
        town_.resyncs = 0;
        // The old process must end first: the new one takes the same ports and the same file.
        // Assigning alone would start the new one while the old one still ran.
        server_.reset();
        const double start = platform::steadySeconds();
        // On the same ports, since the players know no others.
        server_ = std::make_unique<ServerProcess>(folder_.path, town_.ports);
        std::this_thread::sleep_for(std::chrono::duration<double>(PATIENCE));
        std::map<std::string, double> waits;
        int late = 0;
        for (const Record::Heard& heard : town_.record.take()) {
            // Leaves out what was heard before the new server was started, and matches that
            // weren't seen before the restart.
            if (heard.at < start || !matches.contains(heard.match)) continue;
            // emplace() keeps the first entry, so each match counts with the first action that was
            // heard after the restart.
            waits.emplace(heard.match, heard.at - start);
            late += heard.isLate;
        }
        std::vector<double> sorted;
        for (const auto& [match, wait] : waits) sorted.push_back(wait);
        std::ranges::sort(sorted);
        fmt::print(
            "after a restart {} of {} matches go on, half within {:.1f} s, all within {:.1f} s; {} "
            "boards loaded anew, {} turns ended by the clock\n",
            sorted.size(), matches.size(), sorted[sorted.size() / 2], sorted.back(),
            town_.resyncs.load(), late);
    }

    int matches_;
    // Declared before the accounts, which are written into it as the members are initialised, and
    // before the server, which therefore ends before the folder does.
    test::Folder folder_;
    std::vector<KnownAccount> accounts_;
    std::unique_ptr<ServerProcess> server_;
    Town town_;
};

}  // namespace

void playMatches(int matches, double seconds) { Crowd(matches).play(seconds); }

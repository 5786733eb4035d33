/*
 * Simulates three groups of savers, who play 2, 5 or 15 matches a day, and prints how far each
 * group comes. live() takes all groups through the same days on one market with one server and one
 * clock: they wake up, play in pairs, and spend in the evening. On marked days it stores the
 * average shares. print() must follow live(), because it reads those shares, the evenings that
 * each saver recorded and the points in the server's book, and divides by the days lived.
 */
#include "labs/life/Economy.h"

#include <fmt/core.h>

#include <algorithm>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "labs/life/Saver.h"
#include "server/matches/Room.h"
#include "server/matches/Rooms.h"
#include "server/storage/Database.h"

namespace lab {

namespace {

// The order gives the columns of the output. The sizes of groups_ and shares_ follow from it, but
// the heading in print() and the three columns of printLine() are written by hand and have to
// change with it.
constexpr int MATCHES_A_DAY[] = {2, 5, 15};
// Each text is at once the question put to Saver::share(), a part of the key in shares_ and the
// printed title.
constexpr const char* SHARES[] = {"all cards", "commons", "sets of three", "shiny twins",
                                  "castles"};
constexpr struct {
    int day;
    const char* name;
} MARKS[] = {{7, "a week"}, {30, "a month"}, {365, "a year"}};
constexpr std::int64_t DAY = 24 * 3600 * 1000;  // milliseconds

using Group = std::vector<std::unique_ptr<Saver>>;

class Year {
public:
    Year(const json::object& content, int players) : market_(content) {
        for (std::size_t kind = 0; kind < std::size(MATCHES_A_DAY); ++kind) {
            for (int i = 0; i < players; ++i) {
                // The last argument differs for every saver as long as a group has at most 1000:
                // the second one of the third group gets 2001.
                groups_[kind].push_back(std::make_unique<Saver>(market_, MATCHES_A_DAY[kind],
                                                                kind * 1000 + std::uint64_t(i)));
            }
        }
    }

    void live(int days) {
        const std::int64_t begin = market_.clock.wallTime();
        for (int day = 1; day <= days; ++day) {
            for (Group& group : groups_) liveOneDay(group);
            // After the evening's spending and before the clock moves on, so "a week" means seven
            // whole days of play.
            for (const auto& mark : MARKS) {
                if (mark.day == day) keepShares(day);
            }
            // Reckoned from the beginning and not from the present time, so whatever moves the
            // clock during a day does not add up.
            market_.clock.setWallTime(begin + day * DAY);
            market_.tweener.advance(1);
        }
        days_ = days;
    }

    void print() {
        fmt::print("{:<38}{:>8}{:>8}{:>8}\n", "matches a day, half of them won", 2, 5, 15);
        // Rounds up to whole days: 11 matches at 5 a day are (11 + 4) / 5 = 3 evenings.
        line("evening of the first new deck", "{:.1f}", [](const Saver& one) {
            return double((one.matchesToNewDeck + one.matchesADay - 1) / one.matchesADay);
        });
        for (const char* kind : SHARES) {
            for (const auto& mark : MARKS) {
                // No shares were kept for a day that was not reached. A run of 100 days prints a
                // week and a month, but no year.
                if (mark.day > days_) continue;
                printLine(std::string(kind) + " after " + mark.name, [&](std::size_t group) {
                    return fmt::format("{:.0f}%", 100 * shares_[{mark.day, kind}][group]);
                });
            }
        }
        fmt::print("points a day\n");
        for (const char* cause :
             {"match", "quest", "level", "rank", "season", "cleanupCardsCP", "disenchantCardCP"}) {
            printCause(cause);
        }
        // Average leftover over average income: 300 points left at 150 earned a day are 2.0 days.
        // The ratio is taken for each saver and only then averaged over the group.
        line("points idle, in days of earning", "{:.1f}", [](const Saver& one) {
            return mean(one, [](const Saver::Evening& day) { return day.left; }) /
                   mean(one, [](const Saver::Evening& day) { return day.earned; });
        });
        line("days that earn something useful, in %", "{:.0f}", [](const Saver& one) {
            return 100 * mean(one, [](const Saver::Evening& day) { return double(day.isUseful); });
        });
    }

private:
    void liveOneDay(Group& group) {
        for (const auto& player : group) player->wakeUp();
        for (int i = 0; i < group.front()->matchesADay; ++i) {
            // Neighbours play each other: 0 with 1, 2 with 3. With an odd number the last one has
            // no opponent.
            for (std::size_t one = 0; one + 1 < group.size(); one += 2) {
                // Each wins half of them.
                play(*group[one], *group[one + 1], dice_.below(2) == 0);
            }
        }
        for (const auto& player : group) player->spend();
    }

    void play(Saver& one, Saver& other, bool isFirstWinner) {
        // Chosen before the room opens, since the same deck has to go to the room and to tell().
        const std::size_t decks[] = {one.chooseDeck(), other.chooseDeck()};
        const auto player = [&](const Saver& saver, std::size_t deck) {
            return server::Player{.id = saver.id(), .teams = market_.memories.deck(deck).teams};
        };
        auto& rooms = market_.server.rooms();
        rooms.open({.isRanked = true}, {player(one, decks[0]), player(other, decks[1])});
        one.tell(decks[0], isFirstWinner);
        other.tell(decks[1], !isFirstWinner);
        // The newest unfinished match is the one just opened. The loser surrenders, which ends it
        // without a turn being played.
        rooms.find(rooms.store().unfinished(one.id()).back())
            ->surrender((isFirstWinner ? other : one).id());
        one.rest();
        other.rest();
    }

    void keepShares(int day) {
        for (const char* kind : SHARES) {
            for (std::size_t group = 0; group < std::size(groups_); ++group) {
                double sum = 0;
                for (const auto& player : groups_[group]) sum += player->share(kind);
                shares_[{day, kind}][group] = sum / double(groups_[group].size());
            }
        }
    }

    // Needs at least one evening, as it divides by their number.
    template <class Function>
    static double mean(const Saver& player, Function function) {
        double sum = 0;
        for (const Saver::Evening& day : player.evenings) sum += function(day);
        return sum / double(player.evenings.size());
    }

    void printLine(const std::string& title, const std::function<std::string(std::size_t)>& value) {
        fmt::print("{:<38}{:>8}{:>8}{:>8}\n", title, value(0), value(1), value(2));
    }
    void line(const char* title, const char* form,
              const std::function<double(const Saver&)>& value) {
        // The form is only known at run time, so fmt must be told not to check it while compiling.
        printLine(title, [&](std::size_t group) {
            double sum = 0;
            for (const auto& player : groups_[group]) sum += value(*player);
            return fmt::format(fmt::runtime(form), sum / double(groups_[group].size()));
        });
    }
    void printCause(const char* cause) {
        std::map<std::string, double> earned;
        // Only income counts; points spent are negative rows and stay out. 700 points from one
        // cause in 7 days are 100 a day.
        for (const server::Row& row : market_.server.database().rows(
                 "SELECT account, sum(amount) FROM book WHERE kind = 'points' AND amount > 0 "
                 "AND why = ? GROUP BY 1",
                 {cause})) {
            earned[row.text(0)] = double(row.number(1)) / days_;
        }
        // A saver with no such row gets 0 from the map and still counts in the group's average.
        line((std::string("  ") + cause).c_str(), "{:.0f}",
             [&](const Saver& one) { return earned[one.id()]; });
    }

    // Declared before the groups, so it is there when the savers are made and is destroyed after
    // them.
    Market market_;
    Group groups_[std::size(MATCHES_A_DAY)];
    std::map<std::pair<int, std::string>, double[std::size(MATCHES_A_DAY)]> shares_;
    // A fixed seed, so the winners are drawn in the same order in every run.
    platform::Random dice_{1};
    int days_ = 0;
};

}  // namespace

void showEconomy(const json::object& content, int players, int days) {
    // One pair is the least that can play a match.
    Year year(content, std::max(2, players));
    year.live(days);
    year.print();
}

}  // namespace lab

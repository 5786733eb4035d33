// Plays lessons by the dozen, as pupils do who listen to nobody, to find out where one gets stuck.

#include <fmt/format.h>

#include <cstdio>

#include "tests/school/Pupil.h"

namespace {

constexpr double LONGEST_TURN = 3600;  // seconds of fidgeting

/// Plays until the match is over; tells where nothing went on any more.
std::string playThrough(const char* os, const std::string& scenario, std::uint64_t seed,
                        double seconds, void (test::Pupil::*how)()) {
    test::School school(os, seed);
    test::Pupil pupil(school, seed);
    if (!pupil.begin(scenario)) return "doesn't begin";
    const std::string match = pupil.match();
    const double begin = school.seconds();
    // Time is the school's own, not that of the wall clock.
    double lastNews = begin;
    std::int32_t turn = 0;
    while (pupil.match() == match && school.seconds() < begin + seconds) {
        (pupil.*how)();
        // The step may have ended the match, and then the turn would be that of whatever came
        // after it.
        if (pupil.match() != match) break;
        if (pupil.turn() != turn) lastNews = school.seconds();
        turn = pupil.turn();
        // Counted from the last change of turn, so a match with many turns may go on for longer
        // than this in all.
        if (school.seconds() > lastNews + LONGEST_TURN) {
            return fmt::format("stuck in turn {}: {}", turn, pupil.hint());
        }
    }
    const char* end = pupil.match() == match   ? "still played"
                      : pupil.hasWon(scenario) ? "won"
                                               : "lost";
    return fmt::format("{} after {:.0f} s and {} turns {}", end, school.seconds() - begin, turn,
                       school.errors);
}

}  // namespace

int main(int count, char** arguments) {
    // Five arguments and the name of the program.
    if (count != 6) {
        fmt::print(stderr, "lesson-lab fidget|play android|pc SCENARIO SEEDS SECONDS\n");
        return 2;
    }
    // Any word other than "play" means fidgeting.
    const auto how =
        std::string(arguments[1]) == "play" ? &test::Pupil::play : &test::Pupil::fidget;
    // Each seed has a school and a pupil of its own, so one line of the output can be repeated
    // alone by its seed.
    for (int seed = 1; seed <= std::stoi(arguments[4]); ++seed) {
        fmt::print("{} {} {}: {}\n", arguments[2], arguments[3], seed,
                   playThrough(arguments[2], arguments[3], std::uint64_t(seed),
                               std::stod(arguments[5]), how));
        // Matches can take long, so each result is shown at once, even through a pipe.
        std::fflush(stdout);
    }
}

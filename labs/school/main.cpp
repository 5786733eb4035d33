// Plays lessons by the dozen, as pupils do who listen to nobody, to find out where one gets stuck.

#include <fmt/format.h>

#include <cstdio>
#include <filesystem>
#include <fstream>

#include "labs/school/Pupil.h"
#include "platform/display/Texture.h"

namespace {

constexpr double LONGEST_TURN = 3600;  // seconds of fidgeting

/// Plays until the match is over; tells where nothing went on any more.
std::string playThrough(const char* os, const std::string& scenario, std::uint64_t seed,
                        double seconds, void (test::Pupil::*how)()) {
    test::School school(os, seed);
    test::Pupil pupil(school, seed);
    pupil.reading = how == &test::Pupil::play ? 2 : 0;
    if (!pupil.begin(scenario)) return "doesn't begin";
    const std::string match = pupil.match();
    const double begin = school.seconds();
    double lastNews = begin;
    std::int32_t turn = 0;
    while (pupil.match() == match && school.seconds() < begin + seconds) {
        (pupil.*how)();
        if (pupil.match() != match) break;
        if (pupil.turn() != turn) lastNews = school.seconds();
        turn = pupil.turn();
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

/// From the title to the start screen, through all lessons and whatever lies between them.
std::string hurryThrough(const char* os, std::uint64_t seed) {
    test::School school(os, seed);
    test::Pupil pupil(school, seed);
    pupil.isExpert = true;
    std::string times;
    std::string match;
    double since = 0;
    if (!pupil.comeIn()) return "doesn't come in";
    while (!pupil.isHome() && school.seconds() < 3600) {
        if (pupil.match() != match) {
            times += fmt::format(" {:.0f}", school.seconds() - since);
            since = school.seconds();
            match = pupil.match();
        }
        if (pupil.isPlaying()) pupil.play();
        pupil.tap({568, 620});
    }
    return fmt::format("home after {:.0f} s:{} {}", school.seconds(), times, school.errors);
}

/// Keeps a picture of everything that Dame Maud says.
void look(const std::filesystem::path& folder, const char* os, const std::string& scenario) {
    platform::OffscreenApplication application;
    test::School school(os, 1, &application);
    test::Pupil pupil(school, 1);
    pupil.reading = 2;
    std::filesystem::create_directories(folder);
    std::string last;
    double since = 0;
    int number = 0;
    school.onFrame = [&] {
        constexpr double SETTLED = 1;  // seconds
        const std::string hint = pupil.hint();
        if (hint != last) {
            last = hint;
            since = school.seconds();
        }
        if (hint.empty() || since == 0 || school.seconds() < since + SETTLED) return;
        since = 0;
        school.display().render();
        const auto file = folder / fmt::format("{}-{:02}.png", scenario, ++number);
        std::ofstream(file, std::ios::binary) << platform::encodePng(school.display().screenshot());
    };
    if (!pupil.begin(scenario)) return;
    const std::string match = pupil.match();
    while (pupil.match() == match && school.seconds() < 3600) pupil.play();
    // The last one leads on to a pack.
    for (int i = 0; i < 100 && !pupil.isPlaying(); ++i) pupil.obey();
}

}  // namespace

int main(int count, char** arguments) {
    if (count == 5 && std::string(arguments[1]) == "look") {
        look(arguments[4], arguments[2], arguments[3]);
        return 0;
    }
    if (count == 4 && std::string(arguments[1]) == "hurry") {
        for (int seed = 1; seed <= std::stoi(arguments[3]); ++seed) {
            fmt::print("{} {}: {}\n", arguments[2], seed,
                       hurryThrough(arguments[2], std::uint64_t(seed)));
        }
        return 0;
    }
    if (count != 6) {
        fmt::print(stderr,
                   "lesson-lab fidget|play android|pc SCENARIO SEEDS SECONDS\n"
                   "lesson-lab hurry android|pc SEEDS\n"
                   "lesson-lab look android|pc SCENARIO FOLDER\n");
        return 2;
    }
    const auto how =
        std::string(arguments[1]) == "play" ? &test::Pupil::play : &test::Pupil::fidget;
    for (int seed = 1; seed <= std::stoi(arguments[4]); ++seed) {
        fmt::print("{} {} {}: {}\n", arguments[2], arguments[3], seed,
                   playThrough(arguments[2], arguments[3], std::uint64_t(seed),
                               std::stod(arguments[5]), how));
        std::fflush(stdout);
    }
}

// Plays whole matches of the real game in virtual time, to find out where two boards part. The word
// "strength" measures how well the computer plays instead.

#include <fmt/core.h>

#include <chrono>
#include <cstdlib>
#include <cstring>

#include "tests/lab/Duel.h"
#include "tests/lab/Strength.h"
#include "tests/support/Rules.h"

int main(int count, char** words) {
    int matches = 10;
    std::uint64_t seed = 1;
    bool hasFaults = false;
    for (int i = 1; i < count; ++i) {
        if (!std::strcmp(words[i], "--faults")) hasFaults = true;
        if (i + 1 == count) break;
        if (!std::strcmp(words[i], "--matches")) matches = std::atoi(words[i + 1]);
        if (!std::strcmp(words[i], "--seed")) seed = std::strtoull(words[i + 1], nullptr, 10);
    }
    if (count > 1 && !std::strcmp(words[1], "strength")) return lab::measureStrength(matches);
    const std::string content = platform::writeJson(test::gameContent());
    const auto start = std::chrono::steady_clock::now();
    int differences = 0;
    for (int i = 0; i < matches; ++i, ++seed) {
        lab::Duel duel(seed, content, hasFaults);
        const std::string error = duel.play();
        if (error.empty()) continue;
        ++differences;
        fmt::print("seed {}: {}\n", seed, error);
        fmt::print("{}\n", duel.server.log());
    }
    const std::chrono::duration<double> seconds = std::chrono::steady_clock::now() - start;
    fmt::print("matches={} differences={} seconds={:.1f}\n", matches, differences, seconds.count());
    return differences == 0 ? 0 : 1;
}

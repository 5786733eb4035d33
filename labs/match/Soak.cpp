/*
 * Plays many duels on all processor cores and reports those that end with an error. The threads
 * draw match numbers from one counter and put their errors into shared results, and the verdict is
 * read after they have all finished.
 */
#include "labs/match/Soak.h"

#include <fmt/core.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <mutex>
#include <thread>

#include "labs/match/Duel.h"
#include "tests/support/Rules.h"

namespace lab {

namespace {

struct Results {
    std::mutex mutex;
    int differences = 0;
    int unfinished = 0;

    void add(std::uint64_t seed, const std::string& error, const std::string& log) {
        if (error.empty()) return;
        const std::lock_guard lock(mutex);
        // An error that starts with "no " means an unfinished match, any other a difference. The
        // lock also keeps the logs of two matches from mixing.
        ++(error.starts_with("no ") ? unfinished : differences);
        fmt::print("seed {}: {}\n{}\n", seed, error, log);
    }
};

}  // namespace

bool soak(const SoakOptions& options) {
    const std::string content = platform::writeJson(test::gameContent());
    const auto start = std::chrono::steady_clock::now();
    Results results;
    std::atomic<int> next = 0;
    const auto work = [&] {
        for (int match = next++; match < options.matches; match = next++) {
            // With a first seed of 1, match 4 has seed 5 and can be repeated alone by starting
            // from 5.
            const std::uint64_t seed = options.seed + std::uint64_t(match);
            Duel duel(seed, content, options.hasFaults);
            const std::string error = duel.play();
            results.add(seed, error, duel.server.log());
        }
    };
    // The number of cores may be reported as 0 when it isn't known.
    std::vector<std::jthread> threads(std::max(1U, std::thread::hardware_concurrency()));
    for (std::jthread& thread : threads) thread = std::jthread(work);
    threads.clear();
    const std::chrono::duration<double> seconds = std::chrono::steady_clock::now() - start;
    fmt::print("matches={} differences={} unfinished={} seconds={:.1f}\n", options.matches,
               results.differences, results.unfinished, seconds.count());
    return results.differences + results.unfinished == 0;
}

}  // namespace lab

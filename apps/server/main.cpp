/*
 * Turns the command line into settings and runs the server in one loop until a signal ends it.
 * main() reads the options in pairs and prepares the process, then serve() builds the clock,
 * tweener, network and files that the server borrows, so they are declared before it and outlive
 * it. Each round of the loop advances the tweener, sets the wall time and polls the network. The
 * exit code is 2 for a command line that isn't understood, 1 for an exception that leaves serve()
 * and 0 after a signal.
 */
#include <spdlog/sinks/stdout_color_sinks.h>
#include <spdlog/spdlog.h>
#include <sys/resource.h>
#include <sys/stat.h>

#include <algorithm>
#include <chrono>
#include <csignal>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>

#include "platform/data/ReadNumber.h"
#include "platform/data/Seconds.h"
#include "platform/files/DiskFiles.h"
#include "platform/net/Network.h"
#include "platform/tween/Clock.h"
#include "platform/tween/Tweener.h"
#include "server/Server.h"
#include "server/machine/ThriftySink.h"

namespace {

using server::Ports;
using std::filesystem::path;

constexpr std::string_view USAGE =
    "quillmarch-server --data DIR [--listen ADDRESS]\n"
    "                  [--api PORT] [--game PORT] [--meta PORT] [--chat PORT] [--content PORT]\n"
    "                  [--payload-key KEY] [--people NUMBER]\n"
    "keeps all that it knows in DIR. It listens on this machine alone unless it is given another\n"
    "ADDRESS, and takes free ports for those that aren't named. So many people (30) may come from\n"
    "one address at once; a party or a school may need more.\n";

// Pairs each option with a pointer to its member of Ports, so a further port needs one more entry
// here and no new branch in readOption().
constexpr struct {
    std::string_view option;
    std::uint16_t Ports::*port;
} PORTS[] = {
    {"--api", &Ports::api},   {"--game", &Ports::game},       {"--meta", &Ports::meta},
    {"--chat", &Ports::chat}, {"--content", &Ports::content},
};

// Seconds. What is due in a longer step takes longer still, so a busy server that tried to keep up
// with the clock would never get back to its players.
constexpr double LONGEST_STEP = 0.1;

// A signal handler may write this type safely; the loop in serve() looks at it once a round.
volatile std::sig_atomic_t isOver = 0;

template <class Number>
bool read(std::string_view text, Number& number) {
    const auto read = platform::readNumber<Number>(text);
    // A text that isn't a number overwrites the old value with 0, so the result has to be checked.
    number = read.value_or(0);
    return read.has_value();
}

// False for an unknown option or an unfit value, at which main() stops reading. An option given
// twice keeps its last value.
bool readOption(std::string_view option, std::string_view value, path& folder,
                server::Settings& settings) {
    if (option == "--data") {
        folder = value;
        return !value.empty();
    }
    if (option == "--listen") {
        settings.address = value;
        return true;
    }
    if (option == "--payload-key") {
        settings.payloadKey = value;
        return value.size() == 32;
    }
    // Only the form is checked here; serve() refuses numbers below 1.
    if (option == "--people") return read(value, settings.people);
    for (const auto& entry : PORTS) {
        if (option == entry.option) return read(value, settings.ports.*entry.port);
    }
    return false;
}

/// The folder that the content tool fills: the one beside this program's build, or the one below
/// the current folder.
path findContent() {
    std::error_code error;
    const path program = std::filesystem::read_symlink("/proc/self/exe", error);
    // Three steps up from the program: /srv/build/apps/server/quillmarch-server gives
    // /srv/build/content.
    const path beside = program.parent_path().parent_path().parent_path() / "content";
    return std::filesystem::exists(beside / "versions", error) ? beside : path("build/content");
}

/// Thousands of players need more open connections than most systems allow at first.
void allowManyConnections() {
    rlimit limit{};
    if (getrlimit(RLIMIT_NOFILE, &limit) != 0) return;
    // A process may raise its soft limit up to the hard one without special rights. If that fails,
    // the server goes on with the old limit.
    limit.rlim_cur = limit.rlim_max;
    setrlimit(RLIMIT_NOFILE, &limit);
}

void serve(const path& folder, server::Settings settings) {
    using namespace std::chrono;
    if (settings.people < 1) throw std::runtime_error("--people must be at least 1");
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    if (error) {
        throw std::runtime_error("there can't be a folder " + folder.string() + ": " +
                                 error.message());
    }
    settings.file = folder / "server.db";

    // The log goes to stderr, which leaves stdout to the line that starts with "ready".
    const auto log = std::make_shared<spdlog::logger>(
        "server", std::make_shared<server::ThriftySink>(
                      std::make_shared<spdlog::sinks::stderr_color_sink_mt>()));
    const auto network = platform::makeNetwork();
    const auto today = [] {
        return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
    };
    platform::Clock clock(today());
    platform::Tweener tweener(clock);
    const platform::DiskFiles packaged(findContent());
    const server::Server server({*network, clock, tweener, packaged, *log, platform::workedSeconds},
                                settings);

    const Ports& ports = server.ports();
    std::printf("ready api=%d game=%d meta=%d chat=%d content=%d\n", ports.api, ports.game,
                ports.meta, ports.chat, ports.content);
    // Stdout is buffered in full when it goes to a pipe, so without this a waiting program
    // wouldn't see the line.
    std::fflush(stdout);

    auto before = steady_clock::now();
    while (!isOver) {
        const auto now = steady_clock::now();
        try {
            // The exchange moves the start of the next step before anything can throw, so no span
            // is counted twice after an error.
            const duration<double> passed = now - std::exchange(before, now);
            // After a stall of 0.35 seconds this advances by 0.1, and the other 0.25 are dropped.
            tweener.advance(std::min(passed.count(), LONGEST_STEP));
            clock.setWallTime(today());
            network->poll(milliseconds(50));
        } catch (const std::exception& error) {
            // Whoever caused it gets no answer; all others go on.
            log->error("something went wrong: {}", error.what());
        }
    }
    log->info("the server ends");
}

}  // namespace

int main(int count, char** arguments) {
    path folder;
    server::Settings settings;
    // The program's name and whole pairs make an odd count: "--data DIR" gives 3. An option
    // without its value makes it even.
    bool isUnderstood = count % 2 == 1;
    for (int i = 1; i + 1 < count && isUnderstood; i += 2) {
        isUnderstood = readOption(arguments[i], arguments[i + 1], folder, settings);
    }
    if (!isUnderstood || folder.empty()) {
        std::fputs(USAGE.data(), stderr);
        return 2;
    }
    // What players entrust to us is for nobody else on this machine.
    umask(077);
    allowManyConnections();
    // Writing to a connection that the other side has closed would otherwise end the whole
    // process.
    std::signal(SIGPIPE, SIG_IGN);
    // The handler only sets the flag, so the round at work is finished and the objects in serve()
    // are destroyed in order.
    for (const int signal : {SIGTERM, SIGINT, SIGHUP}) std::signal(signal, [](int) { isOver = 1; });
    try {
        serve(folder, std::move(settings));
    } catch (const std::exception& error) {
        std::fprintf(stderr, "quillmarch-server: %s\n", error.what());
        return 1;
    }
}

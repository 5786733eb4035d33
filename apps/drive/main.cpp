/*
 * Runs the client without a screen, steered by a script or by standard input. The arguments become
 * options, from which drive() builds the log, the application, the devices, the machine, the
 * client and the driver, in this order, as each needs some of those before it. The exit code is 0
 * when all went well, 1 when the driver reports a failure, and 2 for wrong arguments or an
 * exception.
 */
#include <fmt/format.h>
#include <spdlog/sinks/stdout_sinks.h>
#include <spdlog/spdlog.h>
#include <unistd.h>

#include <cstdio>
#include <fstream>
#include <iostream>

#include "apps/common/Client.h"
#include "apps/common/Machine.h"
#include "apps/drive/commands/Driver.h"
#include "apps/drive/commands/LogTail.h"
#include "platform/app/OffscreenApplication.h"
#include "platform/files/DiskFiles.h"
#include "platform/files/MemoryFiles.h"

namespace {

constexpr std::uint64_t SEED = 1;  // each run draws the same random numbers

struct Options {
    apps::Settings settings;
    apps::Player::Time time = apps::Player::Time::QUICK;
    std::string script;  // none: the terminal
};

/// Files in a folder, or for as long as the program runs when none is named.
std::unique_ptr<platform::Files> openFiles(const std::filesystem::path& folder) {
    if (folder.empty()) return std::make_unique<platform::MemoryFiles>();
    return std::make_unique<platform::DiskFiles>(folder);
}

int drive(Options options) {
    std::ifstream script(options.script);
    // Without a script the stream fails to open as well, which is no error: then standard input is
    // read.
    if (!options.script.empty() && !script) {
        throw std::runtime_error("there is no script " + options.script);
    }
    // The driver keeps the client's log; only trouble shows at once.
    const auto log = std::make_shared<apps::LogTail>();
    const auto trouble = std::make_shared<spdlog::sinks::stderr_sink_st>();
    // This limits the one sink only; the log tail still gets the client's lines at info level.
    trouble->set_level(spdlog::level::warn);
    // Must come before the client is made, because its startup already writes to the default
    // logger.
    spdlog::set_default_logger(
        std::make_shared<spdlog::logger>("client", spdlog::sinks_init_list{trouble, log}));

    auto& settings = options.settings;
    settings.realTime = options.time == apps::Player::Time::REAL;
    // From here on, later objects refer to earlier ones. They are destroyed in reverse order, so
    // the driver and the client go before the machine and the application.
    platform::OffscreenApplication application(settings.width, settings.height);
    apps::Devices devices{platform::makeNetwork(), platform::makeSilentSoundDevice(),
                          openFiles(settings.packaged), openFiles(settings.storage),
                          openFiles(settings.cache)};
    apps::Machine machine(application, settings, std::move(devices), SEED);
    const auto client = apps::makeClient(machine);
    apps::Driver driver(application, machine, *client, options.time, *log, std::cout);
    // Input from a pipe is no person, so an error in it ends the run as in a script.
    const bool good = options.script.empty() ? driver.play(std::cin, "line", isatty(STDIN_FILENO))
                                             : driver.play(script, options.script, false);
    return good ? 0 : 1;
}

platform::Result<Options> readArguments(int count, char** arguments) {
    Options options;
    // A script finds the client as newly installed, unless it names folders.
    options.settings.storage.clear();
    // Cleared before the arguments are read, as clearing later would wipe out a folder that they
    // name. An empty folder makes openFiles() keep files in memory.
    options.settings.cache.clear();
    const auto others = options.settings.readArguments(count, arguments);
    if (!others) return others.error();
    for (const auto& argument : *others) {
        // The first word without a dash is the script. A second one is refused like an unknown
        // option: "a.txt b.txt" fails at "b.txt".
        if (argument == "--real") {
            options.time = apps::Player::Time::REAL;
        } else if (argument.starts_with('-') || !options.script.empty()) {
            return platform::Error{fmt::format("\"{}\" is no option", argument)};
        } else {
            options.script = argument;
        }
    }
    return options;
}

// Describes fresh settings, so it also works after the arguments couldn't be read.
std::string usage() {
    return fmt::format(
        "Usage: quillmarch-drive [OPTIONS] [SCRIPT]\n"
        "Plays the client without a screen, by the commands in the script or in what is typed:\n{}"
        "Options:\n"
        "  --real       time passes as outside, not as fast as possible\n"
        "  --settings   a file with lines such as \"os = pc\"\n{}",
        apps::Driver::help(), apps::Settings().describe());
}

}  // namespace

// Graphics drivers never give back all of their memory, which a sanitiser would take for our fault.
extern "C" const char* __asan_default_options() { return "detect_leaks=0"; }

int main(int count, char** arguments) {
    // Only when it stands alone; next to other arguments it goes through readArguments() like
    // them.
    if (count == 2 && std::string_view(arguments[1]) == "--help") {
        fmt::print("{}", usage());
        return 0;
    }
    auto options = readArguments(count, arguments);
    if (!options) {
        fmt::print(stderr, "quillmarch-drive: {}\n{}", options.error().text, usage());
        return 2;
    }
    // A missing script ends up here, as does an exception while the client starts.
    try {
        return drive(std::move(*options));
    } catch (const std::exception& error) {
        fmt::print(stderr, "quillmarch-drive: {}\n", error.what());
        return 2;
    }
}

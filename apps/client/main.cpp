/*
 * Runs the game in a window. main() reads the settings, then play() builds application, machine
 * and client in that order, each resting on the one before, and gives every frame to the machine.
 * The exit code is 2 for wrong options, 1 for an exception, 0 after --help, else what run()
 * returns.
 */
#include <cstdio>
#include <exception>
#include <random>

#include "apps/common/Client.h"
#include "apps/common/Machine.h"
#include "platform/app/Application.h"
#include "platform/app/NativeStage.h"
#include "platform/files/DiskFiles.h"

namespace {

int play(apps::Settings settings) {
    const auto application = platform::makeApplication(
        {.title = "Quillmarch", .width = settings.width, .height = settings.height});
    if (settings.fullScreen) application->stage().setFullScreen(true);
    // The folders are read from settings here, before the next statement moves settings away.
    apps::Devices devices{platform::makeNetwork(), platform::makeSoundDevice(),
                          std::make_unique<platform::DiskFiles>(settings.packaged),
                          std::make_unique<platform::DiskFiles>(settings.storage),
                          std::make_unique<platform::DiskFiles>(settings.cache)};
    apps::Machine machine(*application, std::move(settings), std::move(devices),
                          std::random_device{}());
    // Held for the whole loop though nothing here calls it, since the machine's display calls back
    // into it.
    const auto client = apps::makeClient(machine);
    return application->run([&](double seconds) {
        machine.readDate();
        machine.frame(seconds);
    });
}

}  // namespace

int main(int count, char** arguments) {
    apps::Settings settings;
    const auto others = settings.readArguments(count, arguments);
    if (!others || !others->empty()) {
        // "--os pc --help" leaves only "--help" over, so the help goes to stdout and shows "pc";
        // with a further leftover word it counts as an error.
        const bool isAsked = others && *others == std::vector<std::string>{"--help"};
        if (!others) std::fprintf(stderr, "quillmarch: %s\n", others.error().text.c_str());
        std::fprintf(isAsked ? stdout : stderr,
                     "quillmarch plays the game. Options, with what they are now:\n%s%s",
                     "  --settings FILE with lines such as \"os = pc\"\n",
                     settings.describe().c_str());
        return isAsked ? 0 : 2;
    }
    try {
        return play(std::move(settings));
    } catch (const std::exception& error) {
        std::fprintf(stderr, "quillmarch: %s\n", error.what());
        return 1;
    }
}

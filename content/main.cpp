#include <fmt/format.h>

#include <chrono>
#include <cstdio>
#include <string>

#include "content/pack/Plan.h"
#include "content/pack/Workshop.h"

namespace {

constexpr char USAGE[] =
    "quillmarch-pack makes the game's pictures, fonts, sounds, tables and texts from their "
    "sources.\n"
    "  --from DIR  the sources (default: content)\n"
    "  --out DIR   where the finished files go (default: build/content)\n";

struct Folders {
    std::filesystem::path from = "content";
    std::filesystem::path out = "build/content";
};

bool readArguments(int count, char** arguments, Folders& folders) {
    for (int i = 1; i < count; i += 2) {
        const std::string name = arguments[i];
        if (i + 1 == count || (name != "--from" && name != "--out")) return false;
        (name == "--from" ? folders.from : folders.out) = arguments[i + 1];
    }
    return true;
}

int run(const Folders& folders) {
    if (!std::filesystem::is_directory(folders.from))
        throw std::runtime_error(fmt::format(
            "there is no folder \"{}\" here; name the sources with --from", folders.from.string()));
    const auto begin = std::chrono::steady_clock::now();
    pack::Workshop workshop(folders.out);
    const pack::Outcome outcome = workshop.carryOut(pack::planContent(folders.from));
    for (const std::string& fault : outcome.faults) fmt::print(stderr, "{}\n", fault);
    const std::chrono::duration<double> time = std::chrono::steady_clock::now() - begin;
    fmt::print("Content in {}: {} made, {} unchanged, {} at fault ({:.1f} s)\n",
               folders.out.string(), outcome.made, outcome.kept, outcome.faults.size(),
               time.count());
    return outcome.faults.empty() ? 0 : 1;
}

}  // namespace

int main(int count, char** arguments) {
    Folders folders;
    if (!readArguments(count, arguments, folders)) {
        std::fputs(USAGE, stderr);
        return 2;
    }
    try {
        return run(folders);
    } catch (const std::exception& fault) {
        fmt::print(stderr, "quillmarch-pack: {}\n", fault.what());
        return 1;
    }
}

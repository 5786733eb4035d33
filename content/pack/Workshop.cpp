#include "content/pack/Workshop.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cstring>
#include <fstream>
#include <mutex>
#include <set>
#include <sstream>
#include <thread>

#include "content/pack/Source.h"

namespace pack {

namespace fs = std::filesystem;

Workshop::Workshop(fs::path folder) : folder_(std::move(folder)) {
    fs::create_directories(folder_);
    const fs::path file = folder_ / ".lock";
    lock_ = open(file.c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0666);
    if (lock_ < 0 || flock(lock_, LOCK_EX))
        throw std::runtime_error(
            fmt::format("{} can't be locked: {}", file.string(), std::strerror(errno)));
}

Workshop::~Workshop() { close(lock_); }

namespace {

/// Calls `work` for each number below `count`, on all cores.
template <typename Work>
void onAllCores(std::size_t count, Work work) {
    std::atomic<std::size_t> next = 0;
    std::vector<std::jthread> hands(
        std::min<std::size_t>(count, std::thread::hardware_concurrency()));
    for (std::jthread& hand : hands)
        hand = std::jthread([&] {
            for (std::size_t i = next++; i < count; i = next++) work(i);
        });
}

}  // namespace

Outcome Workshop::carryOut(const Plan& plan) {
    const Manifest before = readManifest();
    Manifest after;
    std::vector<const Job*> due;
    for (const Job& job : plan.jobs) {
        if (isFresh(before, job))
            after[job.name] = before.at(job.name);
        else
            due.push_back(&job);
    }
    Outcome outcome{0, static_cast<int>(after.size()), plan.faults};
    std::mutex mutex;
    onAllCores(due.size(), [&](std::size_t i) {
        try {
            const Made made = make(*due[i]);
            const std::lock_guard guard(mutex);
            after[due[i]->name] = made;
            ++outcome.made;
        } catch (const std::exception& fault) {
            const std::lock_guard guard(mutex);
            outcome.faults.push_back(due[i]->name + ": " + fault.what());
        }
    });
    if (outcome.faults.empty()) {
        removeLeftovers(before, after);
    } else {
        // What a broken source gave before stays in use, and stays known, until it is mended.
        for (const auto& [name, made] : before) after.insert({name, {"", made.paths}});
    }
    writeManifest(after);
    return outcome;
}

bool Workshop::isFresh(const Manifest& manifest, const Job& job) const {
    const auto made = manifest.find(job.name);
    return made != manifest.end() && made->second.fingerprint == job.fingerprint &&
           std::all_of(made->second.paths.begin(), made->second.paths.end(),
                       [&](const std::string& path) { return fs::exists(folder_ / path); });
}

Workshop::Made Workshop::make(const Job& job) const {
    Made made{job.fingerprint, {}};
    for (const Product& product : job.make()) {
        const fs::path file = folder_ / product.path;
        fs::create_directories(file.parent_path());
        writeFile(file, product.bytes);
        made.paths.push_back(product.path);
    }
    return made;
}

void Workshop::removeLeftovers(const Manifest& before, const Manifest& after) const {
    std::set<std::string> wanted;
    for (const auto& [name, made] : after) wanted.insert(made.paths.begin(), made.paths.end());
    for (const auto& [name, made] : before)
        for (const std::string& path : made.paths)
            if (!wanted.count(path)) fs::remove(folder_ / path);
}

// One job a line, its parts divided by tabs: name, fingerprint, files.
Workshop::Manifest Workshop::readManifest() const {
    Manifest manifest;
    std::ifstream in(folder_ / "manifest.txt");
    for (std::string line; std::getline(in, line);) {
        std::istringstream parts(line);
        std::string name, path;
        Made made;
        std::getline(parts, name, '\t');
        std::getline(parts, made.fingerprint, '\t');
        while (std::getline(parts, path, '\t')) made.paths.push_back(path);
        manifest[name] = made;
    }
    return manifest;
}

void Workshop::writeManifest(const Manifest& manifest) const {
    std::string text;
    for (const auto& [name, made] : manifest) {
        text += name + '\t' + made.fingerprint;
        for (const std::string& path : made.paths) text += '\t' + path;
        text += '\n';
    }
    writeFile(folder_ / "manifest.txt", text);
}

}  // namespace pack

#include "server/storage/DailyCopy.h"

#include <fmt/format.h>
#include <spdlog/spdlog.h>

#include <utility>

#include "economy/Days.h"
#include "platform/tween/Tweener.h"
#include "server/storage/Database.h"

namespace server {

namespace {
// What was lost with a damaged log would be as old. To merge it takes a moment, for which all wait:
// while there is no quiet second, that happens once a minute.
constexpr double BETWEEN_LOOKS = 1;  // seconds
constexpr int MOST_BUSY_LOOKS = 60;
}  // namespace

DailyCopy::DailyCopy(const Machine& machine, Database& database, const std::filesystem::path& file)
    : machine_(machine), database_(database), file_(file) {
    if (!file_.empty()) look();
}

void DailyCopy::look() {
    machine_.tweener.after(BETWEEN_LOOKS, life_, [this] { look(); });
    const std::int64_t changes = database_.changes();
    const bool isBusy = changes != std::exchange(seen_, changes);
    if (changes == merged_ || (isBusy && ++busyLooks_ < MOST_BUSY_LOOKS)) return;
    busyLooks_ = 0;
    merged_ = changes;
    try {
        database_.mergeLog();
        if (isDue()) copy();
    } catch (const std::exception& error) {
        // Players go on all the same.
        machine_.log.error("there is no new copy of {}: {}", file_.string(), error.what());
    }
}

bool DailyCopy::isDue() {
    return database_.row("PRAGMA user_version")->number(0) != quill::Days::today(machine_.clock) &&
           database_.row("SELECT 1 FROM accounts");
}

void DailyCopy::copy() {
    // First, since what fails now would fail again a moment later.
    database_.run(fmt::format("PRAGMA user_version = {}", quill::Days::today(machine_.clock)));
    database_.copyTo(Database::copyOf(file_));
}

}  // namespace server

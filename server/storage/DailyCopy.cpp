#include "server/storage/DailyCopy.h"

#include <fmt/format.h>
#include <spdlog/spdlog.h>

#include "economy/Days.h"
#include "platform/tween/Tweener.h"
#include "server/storage/Database.h"

namespace server {

namespace {
constexpr double BETWEEN_LOOKS = 60;  // seconds
}

DailyCopy::DailyCopy(const Machine& machine, Database& database, const std::filesystem::path& file)
    : machine_(machine), database_(database), file_(file) {
    if (!file_.empty()) look();
}

void DailyCopy::look() {
    machine_.tweener.after(BETWEEN_LOOKS, life_, [this] { look(); });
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
    // First, since what fails now would fail again a minute later.
    database_.run(fmt::format("PRAGMA user_version = {}", quill::Days::today(machine_.clock)));
    database_.copyTo(Database::copyOf(file_));
}

}  // namespace server

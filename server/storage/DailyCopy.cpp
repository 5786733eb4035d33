#include "server/storage/DailyCopy.h"

#include <spdlog/spdlog.h>

#include <chrono>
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

// What has failed would fail again a moment later. Without any copy there is more to lose.
constexpr double TRY_AGAIN = 3600;
constexpr double TRY_AGAIN_WITHOUT_COPY = 60;

/// When the file was written; none without one.
std::int64_t dayOf(const std::filesystem::path& file) {
    std::error_code error;
    const auto time = std::filesystem::last_write_time(file, error);
    if (error) return -1;
    const std::chrono::duration<double> since1970 =
        std::chrono::file_clock::to_sys(time).time_since_epoch();
    return quill::Days::at(since1970.count());
}

}  // namespace

DailyCopy::DailyCopy(const Machine& machine, Database& database, const std::filesystem::path& file,
                     bool hasThread)
    : machine_(machine), database_(database), file_(file), copier_(machine.network, hasThread) {
    if (file_.empty()) return;
    // The file itself may be an older one to which somebody went back: it can't tell.
    copiedOn_ = dayOf(Database::copyOf(file_));
    look();
}

DailyCopy::~DailyCopy() { ending_.request_stop(); }

void DailyCopy::look() {
    machine_.tweener.after(BETWEEN_LOOKS, life_, [this] { look(); });
    if (isCopying_) return;
    const std::int64_t changes = database_.changes();
    const bool isBusy = changes != std::exchange(seen_, changes);
    if (changes == merged_ || (isBusy && ++busyLooks_ < MOST_BUSY_LOOKS)) return;
    busyLooks_ = 0;
    merged_ = changes;
    try {
        database_.mergeLog();
        if (isDue()) begin();
    } catch (const std::exception& error) {
        // Players go on all the same.
        machine_.log.error("what is new stays in the log of {}: {}", file_.string(), error.what());
    }
}

bool DailyCopy::isDue() {
    if (hasFailed_) return false;
    const std::int64_t today = quill::Days::today(machine_.clock);
    if (copiedOn_ == today && std::filesystem::exists(Database::copyOf(file_))) return false;
    // Without players there is nothing to lose.
    return database_.row("SELECT 1 FROM accounts").has_value();
}

void DailyCopy::begin() {
    isCopying_ = true;
    database_.letFileRest(true);
    const auto copy = [file = file_, ending = ending_.get_token()]() -> std::string {
        try {
            Database::copy(file, Database::copyOf(file), ending);
            return {};
        } catch (const std::exception& error) {
            return error.what();
        }
    };
    copier_.run({}, [this, copy] { return [this, whyNot = copy()] { end(whyNot); }; });
}

void DailyCopy::end(const std::string& whyNot) {
    isCopying_ = false;
    database_.letFileRest(false);
    const bool isNews = whyNot != std::exchange(lastFailure_, whyNot);
    if (whyNot.empty()) {
        copiedOn_ = quill::Days::today(machine_.clock);
        return;
    }
    if (isNews) machine_.log.error("there is no new copy of {}: {}", file_.string(), whyNot);
    hasFailed_ = true;
    std::error_code error;
    const bool hasCopy = std::filesystem::exists(Database::copyOf(file_), error);
    machine_.tweener.after(hasCopy ? TRY_AGAIN : TRY_AGAIN_WITHOUT_COPY, life_, [this] {
        hasFailed_ = false;
        merged_ = -1;  // the next look goes on as after a change
    });
}

}  // namespace server

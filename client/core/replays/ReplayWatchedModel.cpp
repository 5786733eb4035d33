/*
 * Stores the time of watching by match id in local storage. Old marks are cleared out whenever a
 * new one is written, so the record doesn't grow without end.
 */
#include "client/core/replays/ReplayWatchedModel.h"

#include "base/ServerLoaded.h"
#include "client/framework/storage/ILocalStorage.h"
#include "platform/data/Json.h"
#include "platform/tween/Clock.h"

namespace quill {

INJECTABLE(ReplayWatchedModel)

namespace {

constexpr const char* REPO = "replayTracking3";
constexpr const char* WATCHED = "watched";
constexpr const char* TIME = "time";
constexpr double WEEK = 7 * 24 * 3600;  // seconds

}  // namespace

json::object ReplayWatchedModel::marks() const {
    const json::value stored = storage_->getData(REPO, WATCHED);
    // Nothing stored, or something other than an object, counts as no marks.
    return stored.is_object() ? stored.get_object() : json::object();
}

void ReplayWatchedModel::watched(const std::string& matchId) {
    // The wall clock counts milliseconds, the marks seconds.
    const double now = static_cast<double>(clock_->wallTime()) / 1000;
    json::object kept;
    for (const auto& [id, mark] : marks()) {
        // With now at 1,000,000 a mark from 395,200 is just kept, an older one dropped.
        if (toReal(platform::member(mark, TIME)) >= now - WEEK) kept[id] = mark;
    }
    // Watching a replay again renews its time.
    kept[matchId] = {{TIME, now}};
    storage_->setData(REPO, WATCHED, std::move(kept));
}

bool ReplayWatchedModel::isWatched(std::string_view matchId) const {
    return marks().contains(matchId);
}

}  // namespace quill

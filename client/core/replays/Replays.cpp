/*
 * Keeps the list of replays on offer and the marks of those already watched. The marks live in
 * local storage and are pruned on each write, while the list is held in memory and fetched anew
 * once it is a minute old. A failed fetch leaves the previous list in place, and the callback
 * learns of it because that list is no longer fresh.
 */
#include "client/core/replays/Replays.h"

#include "base/ServerLoaded.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/framework/storage/ILocalStorage.h"
#include "platform/data/Json.h"
#include "platform/tween/Clock.h"

namespace quill {

INJECTABLE(ReplayWatchedModel)
INJECTABLE(ReplaysLoader)
INJECTABLE(CurrentReplayModel)

using platform::member;

namespace {

constexpr const char* REPO = "replayTracking3";
constexpr const char* WATCHED = "watched";
constexpr const char* TIME = "time";
constexpr double WEEK = 7 * 24 * 3600;  // seconds

}  // namespace

json::object ReplayWatchedModel::marks() const {
    const json::value stored = storage_->getData(REPO, WATCHED);
    // Guards against an empty store or a value of another kind.
    return stored.is_object() ? stored.get_object() : json::object();
}

void ReplayWatchedModel::watched(const std::string& matchId) {
    const double now = static_cast<double>(clock_->wallTime()) / 1000;
    json::object kept;
    for (const auto& [id, mark] : marks()) {
        // Marks older than a week, 604,800 seconds, are left out of the new record.
        if (toReal(member(mark, TIME)) >= now - WEEK) kept[id] = mark;
    }
    kept[matchId] = {{TIME, now}};
    storage_->setData(REPO, WATCHED, std::move(kept));
}

bool ReplayWatchedModel::isWatched(std::string_view matchId) const {
    return marks().contains(matchId);
}

namespace {

constexpr double FRESH = 60;  // seconds

// Lets fetch() read the list without checking for it again.
Judgement hasList(const wire::ReplayList& answer) {
    return answer.replays ? Judgement::RIGHT : Judgement::WRONG;
}

}  // namespace

// Never loaded counts as stale. Loaded at 100, the list is fresh at 159 and stale at 160.
bool ReplaysLoader::isFresh() const { return loadedAt_ && clock_->seconds() < *loadedAt_ + FRESH; }

void ReplaysLoader::load(std::function<void(bool)> callback) {
    if (isFresh()) return callback(true);
    // Freshness stands for success here, since only a completed fetch sets the time.
    run(fetch(), [this, callback = std::move(callback)] { callback(isFresh()); });
}

Chain<> ReplaysLoader::fetch() {
    auto answer = co_await meta_->ask(wire::GetReplayList(), hasList);
    if (!answer) co_return;
    replays_ = std::move(*answer->replays);
    for (Replay& replay : replays_) {
        for (wire::ReplayPlayer* player : {&replay.player1, &replay.player2}) {
            // A player without a name is shown by the name of their first team; without teams the
            // name stays empty.
            if (player->name.empty() && !player->teams.empty()) {
                player->name = localeText("team." + player->teams[0]);
            }
        }
    }
    // Set last, when the list is complete.
    loadedAt_ = clock_->seconds();
}

}  // namespace quill

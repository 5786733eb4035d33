/*
 * Fetches the list of replays and serves it from memory for a minute. load() answers at once while
 * the list is fresh, otherwise it runs fetch() and judges the outcome by the freshness alone.
 */
#include "client/core/replays/ReplaysLoader.h"

#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "platform/tween/Clock.h"

namespace quill {

INJECTABLE(ReplaysLoader)
INJECTABLE(CurrentReplayModel)

namespace {

constexpr double FRESH = 60;  // seconds

Judgement hasList(const wire::ReplayList& answer) {
    // An answer without a list is refused, so fetch() may dereference it.
    return answer.replays ? Judgement::RIGHT : Judgement::WRONG;
}

}  // namespace

bool ReplaysLoader::isFresh() const { return loadedAt_ && clock_->seconds() < *loadedAt_ + FRESH; }

void ReplaysLoader::load(std::function<void(bool)> callback) {
    if (isFresh()) return callback(true);
    run(fetch(), [this, callback = std::move(callback)] { callback(isFresh()); });
}

Chain<> ReplaysLoader::fetch() {
    auto answer = co_await meta_->ask(wire::GetReplayList(), hasList);
    // Keeps the old list and its time, so load() reports false.
    if (!answer) co_return;
    replays_ = std::move(*answer->replays);
    for (Replay& replay : replays_) {
        for (wire::ReplayPlayer* player : {&replay.player1, &replay.player2}) {
            // Fills in missing names once, on arrival, so that readers of the list needn't care.
            if (player->name.empty() && !player->teams.empty()) {
                player->name = localeText("team." + player->teams[0]);
            }
        }
    }
    loadedAt_ = clock_->seconds();
}

}  // namespace quill

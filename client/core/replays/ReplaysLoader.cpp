#include "client/core/replays/ReplaysLoader.h"

#include "base/JsonLists.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "platform/tween/Clock.h"
#include "wire/messages/Replays.h"

namespace quill {

INJECTABLE(ReplaysLoader)
INJECTABLE(CurrentReplayModel)

using platform::member;

namespace {

constexpr double FRESH = 60;  // seconds

Replay::Player readPlayer(const json::value& player) {
    return {.name = toPlainText(member(player, "name")),
            .score = toWhole(member(player, "score")),
            .rank = toWhole(member(player, "rank")),
            .teams = readTexts(member(player, "teams")),
            .hasWon = toFlag(member(player, "hasWon"))};
}

Judgement hasList(const wire::ReplayList& answer) {
    return answer.replays.is_array() ? Judgement::RIGHT : Judgement::WRONG;
}

}  // namespace

Replay Replay::read(const json::value& item) {
    return {.id = toPlainText(member(item, "_id")),
            .player1 = readPlayer(member(item, "player1")),
            .player2 = readPlayer(member(item, "player2")),
            .turnCount = toWhole(member(item, "turnCount")),
            .begun = toReal(member(item, "begun"))};
}

bool ReplaysLoader::isFresh() const { return loadedAt_ && clock_->seconds() < *loadedAt_ + FRESH; }

void ReplaysLoader::load(std::function<void(bool)> callback) {
    if (isFresh()) return callback(true);
    run(fetch(), [this, callback = std::move(callback)] { callback(isFresh()); });
}

Chain<> ReplaysLoader::fetch() {
    const auto answer = co_await meta_->ask(wire::GetReplayList(), hasList);
    if (!answer) co_return;
    replays_ = readList<Replay>(answer->replays, Replay::read);
    for (Replay& replay : replays_) {
        for (Replay::Player* player : {&replay.player1, &replay.player2}) {
            if (player->name.empty() && !player->teams.empty()) {
                player->name = localeText("team." + player->teams[0]);
            }
        }
    }
    loadedAt_ = clock_->seconds();
}

}  // namespace quill

#include "client/core/replays/ReplaysLoader.h"

#include "base/JsonLists.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "platform/tween/Clock.h"

namespace quill {

INJECTABLE(ReplaysLoader)
INJECTABLE(CurrentReplayModel)

using platform::member;

namespace {

constexpr const char* ROUTE = "getReplayList";
constexpr double FRESH = 60;  // seconds

Replay::Player readPlayer(const json::value& player) {
    return {.name = toPlainText(member(player, "name")),
            .score = toWhole(member(player, "score")),
            .teams = readTexts(member(player, "teams"))};
}

}  // namespace

Replay Replay::read(const json::value& item) {
    return {.id = toPlainText(member(item, "_id")),
            .player1 = readPlayer(member(item, "player1")),
            .player2 = readPlayer(member(item, "player2")),
            .turnCount = toWhole(member(item, "turnCount"))};
}

void ReplaysLoader::postConstruct() {
    requests_->addListener("getReplayListResult", life_, this, &ReplaysLoader::onList);
}

void ReplaysLoader::load(std::function<void(bool)> callback) {
    if (loadedAt_ && clock_->seconds() < *loadedAt_ + FRESH) return callback(true);
    requests_->request(ROUTE, std::make_shared<json::object>(), std::move(callback));
}

void ReplaysLoader::onList(const platform::Message& message) {
    const json::value& list = member(*message, "replays");
    if (!list.is_array()) return requests_->failure(ROUTE);
    replays_ = readList<Replay>(list, Replay::read);
    for (Replay& replay : replays_) {
        for (Replay::Player* player : {&replay.player1, &replay.player2}) {
            if (player->name.empty() && !player->teams.empty()) {
                player->name = localeText("aiName_" + player->teams[0]);
            }
        }
    }
    loadedAt_ = clock_->seconds();
    requests_->onSuccess(ROUTE);
}

}  // namespace quill

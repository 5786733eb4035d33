#include "client/core/match/MatchTalk.h"

#include "base/ServerLoaded.h"
#include "client/core/servers/GameServer.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/data/Json.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/InRealtimeMatchStrategy.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

bool MatchTalk::isForMatch(const json::object& message) const {
    return live_->isActive() &&
           toPlainText(platform::member(message, "matchId")) == match_->currentId();
}

void MatchTalk::tell(const std::string& route, json::object message) {
    tell(route, std::make_shared<json::object>(std::move(message)));
}

void MatchTalk::tell(const std::string& route, const platform::Message& message) {
    socket_->send(server_->current(), route, message);
}

bool MatchTalk::isOwnTurn() const {
    return match_->current() && match_->currentTurn() == player_->id();
}

}  // namespace quill

#include "client/core/match/MatchTalk.h"

#include "client/core/servers/GameServer.h"
#include "client/framework/sockets/SocketService.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/InRealtimeMatchStrategy.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

bool MatchTalk::isLiveOn(const std::string& matchId) const {
    return live_->isActive() && matchId == match_->currentId();
}

void MatchTalk::tell(const char* route, const platform::Message& message) {
    socket_->send(server_->current(), route, message);
}

bool MatchTalk::isOwnTurn() const {
    return match_->current() && match_->currentTurn() == player_->id();
}

}  // namespace quill

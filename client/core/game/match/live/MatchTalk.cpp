/*
 * Helps with messages about the live match: it tells which ones concern the match on screen, sends
 * to the current game server, and knows whose turn it is.
 */
#include "core/game/match/live/MatchTalk.h"

#include "core/game/gameplay/player/CurrentPlayer.h"
#include "core/game/match/InRealtimeMatchStrategy.h"
#include "core/game/match/MatchModel.h"
#include "core/remote/GameServer.h"
#include "framework/remote/socket/SocketService.h"
#include "framework/util/ServerLoaded.h"
#include "platform/data/Json.h"

namespace client {

bool MatchTalk::isForMatch(const json::object& message) const {
    // isActive needs a current match, so a message without an id isn't compared with an absent
    // match.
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
    // The match is tested first, since without one two empty ids could pass for the player's turn.
    return match_->current() && match_->currentTurn() == player_->id();
}

}  // namespace client

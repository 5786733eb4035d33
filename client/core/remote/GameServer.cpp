/*
 * Tells which server a match runs on, as its id; without a current match the id is empty.
 */
#include "core/remote/GameServer.h"

#include "core/game/match/Match.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(GameServer)

std::string GameServer::current() const {
    return match_->current() ? getForMatch(*match_->current()) : std::string();
}

// The reference points into the match and is valid only as long as that match.
const std::string& GameServer::getForMatch(const Match& match) { return match.serverId; }

}  // namespace client

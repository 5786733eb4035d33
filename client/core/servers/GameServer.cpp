/*
 * Finds the server of the current match through the same static lookup that serves callers with a
 * match of their own.
 */
#include "client/core/servers/GameServer.h"

#include "rules/state/match/Match.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(GameServer)

std::string GameServer::current() const {
    return match_->current() ? getForMatch(*match_->current()) : std::string();
}

// The reference points into the match, so it must not outlive it.
const std::string& GameServer::getForMatch(const Match& match) { return match.serverId; }

}  // namespace quill

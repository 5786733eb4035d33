/*
 * Remembers which match is being loaded and announces each change of its id; an empty id means
 * none.
 */
#include "core/game/match/MatchLoadingModel.h"

#include "core/game/match/MatchEvent.h"

namespace client {

INJECTABLE(MatchLoadingModel)

void MatchLoadingModel::setLoadingMatch(const std::string& id, const std::string& serverName) {
    if (id == loadingMatch_) return;
    loadingMatch_ = id;
    loadingServerName_ = serverName;
    // Sent after both fields are set, so listeners read the new values.
    send(MatchEvent::LOADING_UPDATE);
}

}  // namespace client

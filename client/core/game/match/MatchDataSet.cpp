/*
 * Fills a set with a loaded match and its state.
 */
#include "core/game/match/MatchDataSet.h"

#include "core/game/match/Match.h"
#include "core/game/match/MatchData.h"

namespace client {

MatchDataSet& MatchDataSet::setData(std::shared_ptr<Match> loadedMatch,
                                    std::shared_ptr<MatchData> loadedState) {
    match = std::move(loadedMatch);
    state = std::move(loadedState);
    // Reads the member, as the parameter has been moved from. A null match gives an empty id.
    matchId = match ? match->id : "";
    return *this;
}

}  // namespace client

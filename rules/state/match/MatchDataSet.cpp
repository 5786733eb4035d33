#include "rules/state/match/MatchDataSet.h"

#include "rules/state/match/Match.h"
#include "rules/state/match/MatchData.h"

namespace quill {

MatchDataSet& MatchDataSet::setData(std::shared_ptr<Match> loadedMatch,
                                    std::shared_ptr<MatchData> loadedState) {
    match = std::move(loadedMatch);
    state = std::move(loadedState);
    matchId = match ? match->id : "";
    return *this;
}

}  // namespace quill

#pragma once

#include <memory>
#include <string>

#include "platform/data/JsonFwd.h"

namespace quill {

class Match;
class MatchData;

/// A loaded match on its way to MatchModel.
struct MatchDataSet {
    explicit MatchDataSet(std::string requestedId = {})
        : requestedMatchId(std::move(requestedId)) {}

    MatchDataSet& setData(std::shared_ptr<Match> loadedMatch,
                          std::shared_ptr<MatchData> loadedState);

    std::string matchId;  // empty: the load has failed
    std::shared_ptr<Match> match;
    std::shared_ptr<MatchData> state;
    std::shared_ptr<const json::object> supportContext;  // of a turn that is under way, or null
    std::string requestedMatchId;
};

}  // namespace quill

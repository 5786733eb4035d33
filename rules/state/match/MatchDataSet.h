#pragma once

#include <memory>

#include "platform/data/JsonFwd.h"

namespace quill {

class Match;
class MatchData;

/// A loaded match on its way to MatchModel.
struct MatchDataSet {
    using Support = std::shared_ptr<const json::object>;

    static MatchDataSet read(const json::object& match, const json::object& state,
                             Support support = {});

    std::shared_ptr<Match> match;  // null: there is none
    std::shared_ptr<MatchData> state;
    Support supportContext;  // of a turn that is under way, or null
};

}  // namespace quill

/*
 * Builds a match and its board state from two JSON objects, ready to be handed over together with
 * the optional support context.
 */
#include "rules/state/match/MatchDataSet.h"

#include "rules/state/match/Match.h"
#include "rules/state/match/MatchData.h"

namespace quill {

MatchDataSet MatchDataSet::read(const json::object& match, const json::object& state,
                                Support support) {
    const MatchDataSet set{std::make_shared<Match>(), std::make_shared<MatchData>(),
                           std::move(support)};
    set.match->load(match);
    set.state->load(state);
    return set;
}

}  // namespace quill

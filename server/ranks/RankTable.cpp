/*
 * Loads the ladder's steps, sorts them by the points they need, and turns points into a rank and a
 * rank into its step.
 */
#include "server/ranks/RankTable.h"

#include <algorithm>

#include "server/content/TableRows.h"

namespace server {

RankTable::RankTable(const json::object& tables) : steps_(loadRows<RankStep>(tables, "Ranks")) {
    std::ranges::stable_sort(steps_, {}, &RankStep::points_required);
}

// With steps at 0, 10 and 20 points, 15 points give rank 2.
std::int32_t RankTable::rankOf(std::int64_t points) const {
    return std::int32_t(std::ranges::count_if(
        steps_, [points](const RankStep& step) { return step.points_required <= points; }));
}

const RankStep& RankTable::step(std::int64_t rank) const {
    static const RankStep NONE;
    return rank >= 1 && rank <= std::ssize(steps_) ? steps_[std::size_t(rank - 1)] : NONE;
}

}  // namespace server

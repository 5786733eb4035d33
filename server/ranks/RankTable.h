#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Listed.h"

namespace server {

/// A step of the ladder: a row of the content table "Ranks".
class RankStep : public quill::Listed<RankStep> {
public:
    std::int32_t points_required = 0;
    bool can_lose_points = false;
    std::vector<std::string> reward;  // for whoever comes here for the first time
    std::vector<std::string> season;  // for whoever has got here when a season ends
};
BOOST_DESCRIBE_STRUCT(RankStep, (), (points_required, can_lose_points, reward, season))

/// The ladder. Its ranks count from 1.
class RankTable {
public:
    explicit RankTable(const json::object& tables);

    std::int32_t rankOf(std::int64_t points) const;
    /// Of a rank that there isn't, nothing.
    const RankStep& step(std::int64_t rank) const;

private:
    std::vector<RankStep> steps_;
};

}  // namespace server

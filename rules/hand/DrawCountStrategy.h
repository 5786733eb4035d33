#pragma once

#include <cstdint>
#include <string_view>

#include "base/Inject.h"

namespace quill {

class MatchModel;

/// How much a player may draw.
class DrawCountStrategy {
public:
    static constexpr std::int32_t POINTS_PER_CARD = 120;

    /// In whole cards; with a debt of points one fewer than none.
    std::int32_t get(std::string_view userId) const;
    /// In points.
    std::int32_t getDrawValue(std::string_view userId) const;

private:
    Inject<MatchModel> match_;
};

}  // namespace quill

#pragma once

#include <cstdint>
#include <string_view>

#include "base/Inject.h"

namespace quill {

class MatchModel;

/// Gives and takes draw points; 120 are a card.
class AdjustDrawCount {
public:
    void execute(std::string_view userId, std::int32_t amount);

private:
    Inject<MatchModel> match_;
};

}  // namespace quill

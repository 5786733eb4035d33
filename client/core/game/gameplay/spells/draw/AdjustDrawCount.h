#pragma once

#include <cstdint>
#include <string_view>

namespace client {

/// Gives and takes draw points; 120 are a card.
class AdjustDrawCount {
public:
    void execute(std::string_view userId, std::int32_t amount);
};

}  // namespace client

#pragma once

#include <cstdint>
#include <string_view>

#include "framework/injector/Inject.h"

namespace client {

class MatchModel;

/// Gives and takes draw points; 120 are a card.
class AdjustDrawCount {
public:
    void execute(std::string_view userId, std::int32_t amount);

private:
    Inject<MatchModel> match_;
};

}  // namespace client

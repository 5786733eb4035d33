#pragma once

#include <string>

namespace client {

/// Which match is on its way to the screen.
class MatchLoadingModel {
public:
    std::string loadingMatch;        // its id; empty when none is
    bool isLoadingNuxMatch = false;  // one of the tutorial
};

}  // namespace client

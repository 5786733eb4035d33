#pragma once

namespace client {

/// Which match is on its way to the screen.
class MatchLoadingModel {
public:
    bool isLoadingNuxMatch = false;  // one of the tutorial
};

}  // namespace client

#pragma once

#include <string>

#include "base/Inject.h"

namespace quill {

class MatchModel;
class ReplayStrategy;
class Seat;

/// Who sits before this client.
class CurrentPlayer {
public:
    /// In a replay that is player 1 of the match, whoever watches.
    std::string id() const;
    std::string getName() const;

private:
    Inject<MatchModel> match_;
    Inject<ReplayStrategy> replay_;
    Inject<Seat> seat_;
};

}  // namespace quill

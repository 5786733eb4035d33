#pragma once

#include <memory>

namespace client {

struct Match;

/// The match that is being played or watched.
class MatchModel {
public:
    std::shared_ptr<Match> current;  // null without a match
};

}  // namespace client

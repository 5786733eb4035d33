#pragma once

#include <string>

#include "base/Inject.h"

namespace quill {

class MatchModel;
class Match;

/// The socket server on which a match runs.
class GameServer {
public:
    /// That of the current match; empty without one.
    std::string current() const;
    static const std::string& getForMatch(const Match& match);

private:
    Inject<MatchModel> match_;
};

}  // namespace quill

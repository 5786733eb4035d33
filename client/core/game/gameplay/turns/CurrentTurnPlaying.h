#pragma once

#include <string>

namespace client {

/// Whose turn is being played, also between two turns.
class CurrentTurnPlaying {
public:
    std::string get() const;
};

}  // namespace client

#pragma once

#include <functional>
#include <utility>
#include <vector>

namespace server {

class Room;

/// What features hear of matches, once for each match and before any client does. What they change
/// is kept together with the match.
class MatchNews {
public:
    using Heard = std::function<void(Room& room)>;
    /// Somebody has won, or both have lost.
    void whenOver(Heard function) { over_.push_back(std::move(function)); }

    void over(Room& room) const {
        for (const Heard& function : over_) function(room);
    }

private:
    std::vector<Heard> over_;
};

}  // namespace server

#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "base/Chain.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

struct CoinFlight {
    std::string owner;  // whose purse gets the coins
    std::int32_t amount = 0;
    Piece from;                    // none: from the purse's side of the screen
    std::optional<Tile> fromTile;  // in place of a piece
    Piece to;                      // none: the purse
    bool isTreasure = false;       // from the upper corner on the player's side
};

/// Lets coins fly. Without a screen all arrive at once.
class GoldFeedback {
public:
    virtual ~GoldFeedback() = default;

    /// Calls `coin` for each coin that arrives, then `done`. No coins are over at once.
    virtual void play(const CoinFlight& flight, std::function<void()> coin, Done done);
};

}  // namespace quill

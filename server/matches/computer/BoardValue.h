#pragma once

#include <string>

#include "core/game/gameplay/map_objects/Piece.h"

namespace client {
class HeadlessMatch;
}

namespace server {

/// How good a board is for a player: what stands on it, how safe the castles are, and the cards in
/// hand. It knows what pieces can do and what they cost, and no piece by its name.
class BoardValue {
public:
    /// More than everything else together.
    static constexpr double VICTORY = 1e6;

    explicit BoardValue(client::HeadlessMatch& match) : match_(match) {}

    /// For who has just done everything they wanted to do in their turn.
    double of(const std::string& player) const;

private:
    struct Fighter;

    Fighter look(const client::Piece& piece) const;

    client::HeadlessMatch& match_;
};

}  // namespace server

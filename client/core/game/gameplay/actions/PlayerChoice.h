#pragma once

#include "core/game/gameplay/map/Tile.h"
#include "core/game/gameplay/map_objects/Piece.h"

namespace client {

/// With which piece the player here is about to act; the controls write it. It decides what is
/// marked on the board.
struct PlayerChoice {
    /// The piece that the next order is for.
    const Piece& actor() const { return dragged ? dragged : selected; }

    Piece selected;
    Piece dragged;
    TileList dragTiles;  // where the finger has passed since it touched a piece, each once
};

}  // namespace client

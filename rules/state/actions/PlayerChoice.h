#pragma once

#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

/// With which piece the player here is about to act; the controls write it. It decides what is
/// marked on the board.
struct PlayerChoice {
    /// The piece that the next order is for.
    const Piece& actor() const { return dragged ? dragged : selected; }

    Piece selected;
    Piece dragged;
    TileList dragTiles;  // where the finger has passed since it touched a piece, each once
};

}  // namespace quill

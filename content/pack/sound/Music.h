#pragma once

#include <vector>

#include "content/pack/Source.h"
#include "content/pack/sound/Master.h"

namespace pack::sound {

struct Piece {
    std::vector<Player> players;
    double seconds = 0;
    Level level;
};

/// Reads a score: its tunes once for each section that names them, by the players of that section.
Piece readPiece(const XmlSource& source);

Frames play(const Piece& piece);

}  // namespace pack::sound

#pragma once

#include <string>
#include <vector>

#include "rules/state/pieces/Piece.h"

namespace quill {

/// Whether a piece is frozen.
struct FrozenStrategy {
    static bool isFrozen(const Piece& piece);
    static bool isFrozenFromEffects(const std::vector<std::string>& names);
};

}  // namespace quill

#pragma once

#include <functional>
#include <string_view>

#include "base/Inject.h"
#include "rules/play/show/ChainDisplayData.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class MapObjectIndex;

/// Follows a chain that jumps from its first target to neighbours, and on to theirs, through all
/// pieces that aren't the caster's.
class ChainSpellHelper {
public:
    ChainDisplayData execute(std::string_view owner, const Piece& target) const;
    /// The same among the given pieces alone, which may have left the board.
    ChainDisplayData getForAnimation(std::string_view owner, const Piece& target,
                                     const Pieces& hit) const;

private:
    Inject<MapObjectIndex> board_;
};

}  // namespace quill

#include "rules/state/pieces/Piece.h"

#include <algorithm>

#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

Piece findPiece(const Pieces& pieces, std::string_view id) {
    if (id.empty()) return nullptr;
    // Ids are numbers: nearly all differ in the last digit.
    const auto found = std::ranges::find_if(pieces, [&](const Piece& piece) {
        return piece->id().ends_with(id.back()) && piece->id() == id;
    });
    return found == pieces.end() ? nullptr : *found;
}

}  // namespace quill

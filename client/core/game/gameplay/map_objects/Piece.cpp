/*
 * Searches the list from the front for an id and returns the first match, or null; entries must
 * not be null themselves.
 */
#include "core/game/gameplay/map_objects/Piece.h"

#include <algorithm>

#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"

namespace client {

Piece findPiece(const Pieces& pieces, std::string_view id) {
    const auto found =
        std::ranges::find_if(pieces, [&](const Piece& piece) { return piece->id() == id; });
    return found == pieces.end() ? nullptr : *found;
}

}  // namespace client

/*
 * Walks outward from a first piece over the eight surrounding tiles and notes the pieces it
 * reaches with their step number. Both entry points run the same Spread and differ in how a tile
 * becomes a piece: one asks the board, the other searches a given list. A Spread serves for one
 * run, as its result is moved out at the end.
 */
#include "rules/play/targets/ChainSpellHelper.h"

#include <algorithm>
#include <ranges>
#include <set>

#include "rules/state/match/MapObjectIndex.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(ChainSpellHelper)

namespace {

using FindPiece = std::function<Piece(Tile)>;

/// In the order in which the neighbours are hit.
constexpr Tile NEIGHBOURS[] = {{1, 0},  {1, 1},  {1, -1},  {0, 1},
                               {0, -1}, {-1, 1}, {-1, -1}, {-1, 0}};

/// One run of a chain.
class Spread {
public:
    Spread(std::string_view owner, const FindPiece& find) : owner_(owner), find_(find) {}

    ChainDisplayData from(const Piece& target) {
        // The first target gets ordinal 0 and isn't asked for its owner, so a chain can also start
        // at a piece of the caster. It must not be null.
        hit(target, 0);
        visit(*target, 1);
        return std::move(chain_);
    }

private:
    bool hit(const Piece& piece, std::int32_t ordinal) {
        // An id is taken once, which also ends the recursion among pieces that border on each
        // other.
        if (!ids_.insert(piece->id()).second) return false;
        chain_.addInstance(piece, ordinal);
        return true;
    }

    /// Takes all neighbours before any of them goes on, the last one first.
    void visit(const ICombatObjectInstance& piece, std::int32_t ordinal) {
        Pieces next;
        for (const Tile step : NEIGHBOURS) {
            const Piece neighbour = find_({piece.x() + step.x, piece.y() + step.y});
            if (!neighbour || neighbour->owner() == owner_) continue;
            if (hit(neighbour, ordinal)) next.push_back(neighbour);
        }
        // Neighbours A, B and C all get ordinal 1, then C goes on before B and A. A new piece that
        // touches both A and C is therefore reached through C, with ordinal 2.
        for (const Piece& neighbour : std::views::reverse(next)) visit(*neighbour, ordinal + 1);
    }

    std::string_view owner_;
    const FindPiece& find_;
    std::set<std::string> ids_;
    ChainDisplayData chain_;
};

}  // namespace

ChainDisplayData ChainSpellHelper::execute(std::string_view owner, const Piece& target) const {
    const FindPiece onBoard = [&](Tile tile) { return board_->getOccupant(tile.x, tile.y); };
    return Spread(owner, onBoard).from(target);
}

ChainDisplayData ChainSpellHelper::getForAnimation(std::string_view owner, const Piece& target,
                                                   const Pieces& hit) const {
    const FindPiece amongHit = [&](Tile tile) {
        const auto found = std::ranges::find(hit, tile, &ICombatObjectInstance::tile);
        return found == hit.end() ? nullptr : *found;
    };
    return Spread(owner, amongHit).from(target);
}

}  // namespace quill

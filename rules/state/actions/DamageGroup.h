#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

/// How much one strike, card or turn step does to one piece.
struct DamageInstance {
    Piece piece;
    std::int32_t damage = 0;
    // Of the piece when it came into the group.
    std::int32_t originalHealth = 0;
    std::int32_t originalArmor = 0;
};

/// What one strike, card or turn step does to everybody, in the order in which they were hit. Heals
/// travel in it too. Entries of 0 stay, but count for nothing.
class DamageGroup {
public:
    /// Of a piece that is in the group already, only the amount grows.
    void add(const Piece& piece, std::int32_t damage);
    /// All entries that count, or really all.
    std::vector<DamageInstance> all(bool ignoreValue = false) const;
    Pieces pieces(bool ignoreValue = false) const;
    std::int32_t qualifyingLength() const;
    void update(const Piece& piece, std::int32_t damage);
    void remove(const Piece& piece);
    void reset() { entries_.clear(); }

    /// Armour doesn't help against it, as against fire and poison.
    bool isPastArmor = false;

    // Where special attacks are shown, once they have struck.
    TileList spiritLinkTiles;
    TileList thunderstrikeTiles1;
    TileList thunderstrikeTiles2;

private:
    std::vector<DamageInstance> entries_;
};

/// Shared by the steps of a strike and by what shows it, which may last longer.
using DamageGroupPtr = std::shared_ptr<DamageGroup>;

/// How the damage of a card is shown.
struct DamageDisplayOptions {
    bool hideDamage = false;  // no numbers
    bool fadeOut = false;     // the killed fade instead of falling
};

}  // namespace quill

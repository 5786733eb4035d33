#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/data/JsonFwd.h"
#include "rules/state/map/Tile.h"

namespace quill {

/// What the client that casts a card decides for both: the ids and tiles of new pieces, and what
/// was discarded. A list that isn't there is still to be decided; one from elsewhere is followed.
struct SpellData {
    void load(const json::object& data);
    json::object save() const;

    std::optional<std::vector<std::string>> newUnits;
    TileList usingPoints;  // where they stand, in the same order
    std::optional<std::vector<std::string>> newBuildings;
    /// A card of the owner's hand. Both clients find it by its id; the name is for cards without
    /// one.
    struct Discard {
        std::int32_t id = 0;
        std::string name;
    };
    std::vector<Discard> discard;
};

}  // namespace quill

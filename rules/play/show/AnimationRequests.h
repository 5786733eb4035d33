#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "platform/data/Geometry.h"
#include "rules/play/show/ChainDisplayData.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/actions/Strike.h"
#include "rules/state/cards/SpellSpriteData.h"
#include "rules/state/map/Tile.h"

namespace quill {

class SpellComponent;

/// A single animation: a row of the table of animations, which is centred on the figure of a tile,
/// or one named by its pictures, which lies on the tile itself. Of several equal sounds at the same
/// moment one is heard.
struct AnimationRequest {
    std::string name;  // of the row
    bool isFoil = false;
    std::string sheet;
    std::string asset;
    std::string sound;
};

/// A piece strikes another.
using CombatAnimationRequest = Strike;

/// A component of a card does its work.
struct SpellAnimationRequest {
    std::shared_ptr<SpellAction> action;
    const SpellComponent* component = nullptr;
    std::optional<platform::Point> centre;  // a point of the board
    TileList tiles;
    Pieces targets;
    std::optional<ChainDisplayData> chain;
    /// In place of the component's own row.
    std::optional<SpellSpriteData> data;
};

}  // namespace quill

#pragma once

#include <optional>
#include <string_view>

#include "base/Inject.h"
#include "platform/data/Geometry.h"
#include "rules/state/cards/SpellComponentTargetData.h"
#include "rules/state/map/Tile.h"

namespace quill {

class MatchModel;
class SpellAction;
class SpellComponent;

/// The point of the board that a card's target "13,11" names; none for a piece's id.
std::optional<platform::Point> readPoint(std::string_view target);
/// The same for a whole tile only.
std::optional<Tile> readTargetTile(std::string_view target);

/// On whom a component of a card acts, with the tiles that it covers. Who needs no tiles reads the
/// component's `targetCacheData`.
class SpellComponentTargetStrategy {
public:
    /// Without a point only what covers the whole board has tiles.
    SpellComponentTargetData getTargetData(const SpellComponent& component,
                                           std::optional<platform::Point> point = {}) const;
    /// Around the target: a point or a piece, also one that has left the board.
    SpellComponentTargetData getFromAction(const SpellComponent& component,
                                           const SpellAction* action,
                                           std::string_view primaryTarget) const;

private:
    Inject<MatchModel> match_;
};

}  // namespace quill

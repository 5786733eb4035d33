#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/game/gameplay/map/Tile.h"
#include "core/game/gameplay/map_objects/Piece.h"
#include "core/game/gameplay/spells/targetting/ChainDisplayData.h"
#include "core/game/gameplay/spells/targetting/SpellComponentTargetData.h"
#include "platform/data/Geometry.h"

namespace client {

class SpellAction;
class SpellComponent;

/// Collects the pieces on which a component of a card acts.
class CompGetAllTargets {
public:
    struct Result {
        Pieces targets;
        std::string primaryTargetId;
    };
    struct RandomOptions {
        bool limitArea = false;
        std::vector<std::string> previousCompTargets;
    };
    /// Uses up random entries and notes the targets in the action: call it once for each run.
    Result getAllTargets(const SpellComponent& component, std::string_view owner,
                         std::string_view targetId, SpellAction* action);
    TileList getAreaPoints(const SpellComponent& component, platform::Point point) const;
    std::vector<std::string>& getRandomTargetSourceList();
    std::vector<std::int32_t>& getRandomCardSourceList();
    std::string getRandomTargetId(std::string_view owner, const Piece& originalTarget,
                                  const SpellComponentTargetData& data,
                                  const RandomOptions& options);
    void removeTargetFromRandomList(std::string_view id);
    /// A place in the hand, from 1; 0 for an empty one.
    std::int32_t getRandomCardOrdinal(std::string_view owner);
    void removeFromRandomCardList();
    /// The castle to which a component is drawn, or none.
    Piece getMagnetTarget(std::string_view owner, const SpellComponent& component) const;
    /// None without a first target.
    std::optional<ChainDisplayData> getChainAnimationData(std::string_view owner,
                                                          const Piece& target,
                                                          const Pieces& hit) const;
};

}  // namespace client

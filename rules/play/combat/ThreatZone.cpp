/*
 * Scans the map row by row for the first walkable tile whose right neighbour an enemy threatens.
 */
#include "rules/play/combat/ThreatZone.h"

#include "rules/play/combat/AttackTargetStrategy.h"
#include "rules/play/movement/Pathing.h"

namespace quill {

INJECTABLE(ThreatZone)

std::optional<Tile> ThreatZone::findTileOutside(const Piece& enemy, const Piece& unit) const {
    const BooleanMap2D threat = targets_->moveAttackTiles(enemy);
    const PathingNodeMap2D walks = pathing_->getValidMovement(unit);
    for (std::int32_t y = BooleanMap2D::offsetY; BooleanMap2D::isValid(12, y); ++y) {
        // The bound is on x + 1 because the edge test reads the tile to the right.
        for (std::int32_t x = BooleanMap2D::offsetX; BooleanMap2D::isValid(x + 1, y); ++x) {
            // If the threat in a row begins at x = 4, its edge is x = 3.
            const bool isEdge = !threat.getFast(x, y) && threat.getFast(x + 1, y);
            if (isEdge && walks.isReachable(x, y)) return Tile{x, y};
        }
    }
    return std::nullopt;
}

}  // namespace quill

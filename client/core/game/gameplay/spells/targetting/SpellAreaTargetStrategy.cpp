/*
 * Turns a card's aim into a point. The card's target type decides first: an immediate card gets
 * the centre tile, whatever its target says. Otherwise the target is read as a point, and failing
 * that looked up as a piece.
 */
#include "core/game/gameplay/spells/targetting/SpellAreaTargetStrategy.h"

#include "core/game/gameplay/actions/SpellAction.h"
#include "core/game/gameplay/map/MapDimensionsStrategy.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"
#include "core/game/gameplay/spells/targetting/SpellComponentTargetStrategy.h"
#include "core/game/gameplay/spells/targetting/SpellTargetStrategy.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(SpellAreaTargetStrategy)

platform::Point SpellAreaTargetStrategy::get(const SpellAction& action) const {
    // getTargetInfo returns by value; binding its member to a reference keeps the whole result
    // alive to the end of the function.
    const std::string& type = targets_->getTargetInfo(action.spell).type;
    if (type.empty()) return {};
    if (type == SpellTargetInfo::TYPE_IMMEDIATE) {
        const Tile centre = dimensions_->getCenterTile(match_->currentVersion());
        return platform::Point(centre.x, centre.y);
    }
    if (const auto point = readPoint(action.target)) return *point;
    const Piece piece = match_->getTargetFromAction(&action, action.target);
    // A missing piece gives the same default point as an empty type.
    return piece ? platform::Point(piece->x(), piece->y()) : platform::Point();
}

}  // namespace client

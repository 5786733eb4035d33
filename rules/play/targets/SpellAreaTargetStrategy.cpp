/*
 * Turns an action's target into one point: the centre tile for an immediate card, else the
 * coordinates in the target text, else the place of the piece that the text names.
 */
#include "rules/play/targets/SpellAreaTargetStrategy.h"

#include "rules/play/targets/SpellComponentTargetStrategy.h"
#include "rules/play/targets/SpellTargetStrategy.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/match/MapDimensionsStrategy.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(SpellAreaTargetStrategy)

platform::Point SpellAreaTargetStrategy::get(const SpellAction& action) const {
    const std::string& type = targets_->getTargetInfo(action.spell).type;
    // A card without a target type is aimed nowhere and gets the default point, as does a piece
    // that isn't found.
    if (type.empty()) return {};
    if (type == SpellTargetInfo::TYPE_IMMEDIATE) {
        const Tile centre = dimensions_->getCenterTile();
        return platform::Point(centre.x, centre.y);
    }
    if (const auto point = readPoint(action.target)) return *point;
    const Piece piece = match_->getTargetFromAction(&action, action.target);
    return piece ? platform::Point(piece->x(), piece->y()) : platform::Point();
}

}  // namespace quill

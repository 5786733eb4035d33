#include "rules/targets/SpellAreaTargetStrategy.h"

#include "rules/actions/SpellAction.h"
#include "rules/map/MapDimensionsStrategy.h"
#include "rules/match/MatchModel.h"
#include "rules/pieces/ICombatObjectInstance.h"
#include "rules/targets/SpellComponentTargetStrategy.h"
#include "rules/targets/SpellTargetStrategy.h"

namespace quill {

INJECTABLE(SpellAreaTargetStrategy)

platform::Point SpellAreaTargetStrategy::get(const SpellAction& action) const {
    const std::string& type = targets_->getTargetInfo(action.spell).type;
    if (type.empty()) return {};
    if (type == SpellTargetInfo::TYPE_IMMEDIATE) {
        const Tile centre = dimensions_->getCenterTile(match_->currentVersion());
        return platform::Point(centre.x, centre.y);
    }
    if (const auto point = readPoint(action.target)) return *point;
    const Piece piece = match_->getTargetFromAction(&action, action.target);
    return piece ? platform::Point(piece->x(), piece->y()) : platform::Point();
}

}  // namespace quill

/*
 * Finds the owner to show for an action: an upgrade goes to the owner of its building, the listed
 * types to nobody, and the rest to the owner they carry.
 */
#include "core/game/gameplay/actions/ActionOwnerStrategy.h"

#include "core/game/gameplay/actions/TurnActions.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(ActionOwnerStrategy)

std::string ActionOwnerStrategy::get(const Action& action) const {
    if (const auto upgrade = std::dynamic_pointer_cast<UpgradeAction>(action)) {
        const Piece castle = match_->getCombatObject(upgrade->building);
        // A building that isn't found gives an empty owner.
        return castle ? castle->owner() : std::string();
    }
    for (const char* between : {"dots", "healthRegen", "castOnExpire"}) {
        if (action->type() == between) return {};
    }
    return action->owner;
}

}  // namespace client

/*
 * Finds the owner of an action, or an empty string where none applies.
 */
#include "rules/actions/ActionOwnerStrategy.h"

#include "rules/actions/TurnActions.h"
#include "rules/match/MatchModel.h"
#include "rules/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(ActionOwnerStrategy)

std::string ActionOwnerStrategy::get(const Action& action) const {
    // An upgrade goes by who owns the building now, whatever action->owner says; without such a
    // piece the owner is empty.
    if (const auto upgrade = std::dynamic_pointer_cast<UpgradeAction>(action)) {
        const Piece castle = match_->getCombatObject(upgrade->building);
        return castle ? castle->owner() : std::string();
    }
    for (const char* between : {"dots", "healthRegen", "castOnExpire"}) {
        // These types have no owner, even if the action names one.
        if (action->type() == between) return {};
    }
    return action->owner;
}

}  // namespace quill

/*
 * Picks the facing by comparing columns: an attacker at x 5 with its target at x 3 gets -1, and
 * equal columns pass on the present facing.
 */
#include "core/game/gameplay/combat/SetFacingFromAttack.h"

#include "core/game/gameplay/combat/FacingUpdate.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"

namespace client {

INJECTABLE(SetFacingFromAttack)

void SetFacingFromAttack::execute(const Piece& attacker, const Piece& target) const {
    std::int32_t facing = attacker->facing();
    if (attacker->x() > target->x()) facing = -1;
    if (attacker->x() < target->x()) facing = 1;
    facing_->update(attacker, facing);
}

}  // namespace client

/*
 * Builds the list of damage that ApplyDots deals, and changes no piece itself. Dead pieces are
 * left out, and "npc" pieces are included whichever owner is asked for.
 */
#include "core/game/gameplay/effects/dots/DotsHealthListBuilder.h"

#include <algorithm>

#include "core/game/gameplay/effects/EffectsProvider.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"
#include "core/game/match/MatchModel.h"
#include "platform/data/Numbers.h"

namespace client {

INJECTABLE(DotsHealthListBuilder)

DamageGroupPtr DotsHealthListBuilder::build(std::string_view owner) const {
    const auto damage = std::make_shared<DamageGroup>();
    for (const Piece& piece : match_->boardObjects()) {
        if (piece->isDead() || (piece->owner() != owner && piece->owner() != "npc")) continue;
        const std::int32_t dot = platform::toInt32(effects_->getEffects(piece, "dot"));
        // Never more than the health left: a dot of 7 on 4 health is entered as 4. A negative dot
        // stays as it is.
        if (dot != 0) damage->add(piece, std::min(dot, piece->health()));
    }
    return damage;
}

}  // namespace client

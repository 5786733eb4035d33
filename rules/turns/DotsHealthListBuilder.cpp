#include "rules/turns/DotsHealthListBuilder.h"

#include <algorithm>

#include "platform/data/Numbers.h"
#include "rules/effects/EffectsProvider.h"
#include "rules/match/MatchModel.h"
#include "rules/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(DotsHealthListBuilder)

DamageGroupPtr DotsHealthListBuilder::build(std::string_view owner) const {
    const auto damage = std::make_shared<DamageGroup>();
    for (const Piece& piece : match_->boardObjects()) {
        if (piece->isDead() || (piece->owner() != owner && piece->owner() != "npc")) continue;
        const std::int32_t dot = platform::toInt32(effects_->getEffects(piece, "dot"));
        if (dot != 0) damage->add(piece, std::min(dot, piece->health()));
    }
    return damage;
}

}  // namespace quill

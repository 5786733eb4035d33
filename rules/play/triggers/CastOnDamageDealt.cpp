/*
 * Answers damage to units with the "castOnAnyUnitDamaged" cards of the pieces in the match. All
 * cards are gathered into one group before the first is cast, so effects gained during the casting
 * don't join in.
 */
#include "rules/play/triggers/CastOnDamageDealt.h"

#include <algorithm>

#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/triggers/ActivateEventSpells.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(CastOnDamageDealt)

Chain<> CastOnDamageDealt::execute(DamageGroupPtr damage) {
    // Buildings don't count: damage to three units and a building gives 3, and damage to buildings
    // alone casts nothing. The number goes along with the cards.
    const auto units =
        std::ranges::count(damage->pieces(), false, &ICombatObjectInstance::isBuilding);
    if (units == 0) co_return;
    const CastGroup group = casts_->getGroup();
    for (const Piece& piece : match_->getCombatObjects()) {
        const auto cards = effects_->getEffectsWithStringValues(piece, "castOnAnyUnitDamaged",
                                                                EffectFilter::BASIC);
        group->addFromEffectList(piece->owner(), cards, piece, piece, double(units));
    }
    co_await casts_->executeAndRelease(group);
}

}  // namespace quill

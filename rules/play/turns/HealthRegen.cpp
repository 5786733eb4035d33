/*
 * Returns borrowed pieces and then heals the living units of the player whose turn begins. The
 * order matters: a unit that has just come back is healed under its true owner and not under the
 * borrower. The heals are gathered in one group, shown together, and written to the units after
 * the numbers have been shown. SKIPPED means that there was nothing to heal, though pieces may
 * have changed hands.
 */
#include <algorithm>
#include <cstdint>
#include <optional>

#include "base/Chain.h"
#include "base/Inject.h"
#include "base/Injector.h"
#include "platform/data/Numbers.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/effects/ChangeHealth.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/show/FigureMotion.h"
#include "rules/play/show/MatchSounds.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/DamageGroup.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/actions/TurnActions.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

/// The turn's first step: borrowed pieces go back to their owners, and wounds heal.
class HealthRegen {
public:
    Chain<ActionEnd> execute(Action action);

private:
    /// What was taken for one turn goes back to its owner.
    void returnBorrowed();
    /// The unit's health after this step.
    std::int32_t newHealth(const Piece& unit) const;

    Inject<AttributeProvider> attributes_;
    Inject<ChangeHealth> health_;
    Inject<CombatAnimator> animator_;
    Inject<EffectsProvider> effects_;
    Inject<MatchModel> match_;
    Inject<MatchSounds> sounds_;
    Inject<FigureMotion> figures_;
};

INJECTABLE(HealthRegen)

template <>
Chain<ActionEnd> carryOut<HealthRegenAction>(Injector& injector, const Action& action) {
    return injector.get<HealthRegen>().execute(action);
}

Chain<ActionEnd> HealthRegen::execute(Action action) {
    returnBorrowed();
    const auto heals = std::make_shared<DamageGroup>();
    for (const Piece& unit : match_->boardUnits()) {
        if (unit->isDead() || unit->owner() != action->owner) continue;
        // The group takes the difference and not the new health: a unit that goes from 8 to 10 is
        // entered with 2.
        const std::int32_t health = newHealth(unit);
        // It never kills, however low the unit's greatest health has sunk.
        if (health > 0) heals->add(unit, health - unit->health());
    }
    if (heals->qualifyingLength() == 0) co_return ActionEnd::SKIPPED;
    sounds_->play("impact_heal");
    co_await animator_->numbers(heals, "heal");
    for (const DamageInstance& heal : heals->all()) health_->execute(heal.piece, heal.damage);
    co_return ActionEnd::COMPLETE;
}

void HealthRegen::returnBorrowed() {
    // All pieces are looked at, not just those of the acting player, so a loan ends at the next
    // turn's start, whoever's it is.
    for (const Piece& piece : match_->getCombatObjects()) {
        // The second test passes over pieces that are already home, so their figures are not made
        // again each turn.
        if (piece->revertOwner.empty() || piece->revertOwner == piece->owner()) continue;
        piece->setOwner(piece->revertOwner);
        figures_->remakeForNewOwner(piece, {});
    }
}

std::int32_t HealthRegen::newHealth(const Piece& unit) const {
    const double full = effects_->getEffects(unit, "healthRegen");
    if (!platform::isOn(full)) return unit->health();
    // The reduction is a share, held to 1 at most so that it can't turn healing into harm. A
    // regeneration of 4 with a reduction of 0.5 leaves 2.
    double gain = full - full * std::min(1.0, effects_->getEffects(unit, "reduce_healing"));
    // Whoever heals at all heals one point at least.
    if (gain != 0) {
        // The floor of 1 comes after the multiplier, so a gain of 2 times 0.25 still heals 1. A
        // gain reduced to 0 never gets here and stays 0.
        gain = std::max(1.0, gain * effects_->getEffectsMultiplicative(unit, "healMulti"));
    }
    // The greatest health caps the result: at 8 of 10, a gain of 3 gives 10.
    return platform::toInt32(std::min<double>(attributes_->maxHealth(unit), unit->health() + gain));
}

}  // namespace quill

/*
 * Plays the outcome of a strike that has already been applied: it reads who is dead and changes no
 * health. Numbers rise first, deaths follow shortly after, and the chain ends when both are over.
 */
#include "rules/play/combat/DamageDisplay.h"

#include <utility>

#include "rules/play/show/CombatAnimator.h"
#include "rules/play/show/CombatObjectDeathDisplay.h"
#include "rules/state/pieces/CombatObjectEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(DamageDisplay)

namespace {

constexpr double DEATH_DELAY = 0.28;  // after the numbers begin to rise

}  // namespace

Chain<> DamageDisplay::execute(DamageGroupPtr damage, DamageDisplayOptions options,
                               bool instantUpdate) {
    const Pieces killed = killedBy(*damage);
    bool updated = false;
    // Both instantUpdate and the death display may trigger this; the flag makes sure that the
    // health bars are told a single time.
    const auto updateOnce = [&] {
        if (!std::exchange(updated, true)) updateHealthDisplays(*damage);
    };
    if (instantUpdate) updateOnce();
    Together numbers;
    if (!options.hideDamage) animator_->flyup(damage, "damage", numbers.add());
    co_await animator_->moment(DEATH_DELAY);
    co_await deaths_->showMultiDisplay(killed, options, updateOnce);
    // The numbers run beside the deaths and may outlast them.
    co_await numbers.over();
}

Pieces DamageDisplay::killedBy(const DamageGroup& damage) const {
    Pieces killed;
    for (const DamageInstance& hit : damage.all()) {
        // A hit of 0 on a dead piece doesn't count as a kill.
        if (hit.damage > 0 && hit.piece->isDead()) killed.push_back(hit.piece);
    }
    return killed;
}

void DamageDisplay::updateHealthDisplays(const DamageGroup& damage) {
    for (const Piece& piece : damage.pieces()) {
        send(CombatObjectEvent::HEALTH_DISPLAY_UPDATE, piece);
    }
}

}  // namespace quill

/*
 * Declares the handler that gathers one component's damage into a group, lands it, shows it and
 * settles it. The const helpers only work out numbers: getDamage asks getSpellDamage for each
 * living target, which joins base and bonus. A cast's data travels in the parameters, and the
 * object itself holds nothing but injected helpers.
 */
#pragma once

#include <cstdint>

#include "rules/play/combat/ModifyDamage.h"
#include "rules/play/spells/BaseSpellHandler.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/state/actions/DamageGroup.h"

namespace quill {

class AttackSyncWhenBuildingDestroyed;
class DamageDisplay;
class DamageSteps;
class ModifySpellModel;
class PlayerEffectsProvider;

/// Damages everybody on whom the component acts, all in one blow.
class DamageSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    /// A card for one tile does nothing when its target has gone.
    bool shouldCancel(const SpellAction& action, const SpellComponent& component,
                      const Targets& found) const;
    DamageGroup getDamage(const SpellAction& action, const SpellComponent& component,
                          const Pieces& targets) const;
    std::int32_t getSpellDamage(const SpellAction& action, const SpellComponent& component,
                                const Piece& target) const;
    std::int32_t getBaseDamage(const SpellAction& action, const SpellComponent& component,
                               const Piece& target) const;
    // Returns only the addition, not the sum; the caller adds it to the base.
    std::int32_t getBonus(const SpellAction& action, std::int32_t damage) const;
    // Takes shared ownership of the group, since the display may go on after this returns.
    Chain<> showDamage(Cast action, const SpellComponent& component, DamageGroupPtr damage);

    Inject<AttackSyncWhenBuildingDestroyed> auras_;
    Inject<DamageDisplay> display_;
    Inject<DamageSteps> steps_;
    Inject<EffectsManager> effects_;
    Inject<ModifyDamage> formula_;
    Inject<PlayerEffectsProvider> playerEffects_;
    Inject<ModifySpellModel> turn_;
};

}  // namespace quill

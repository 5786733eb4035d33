/*
 * Heals in three steps that share one DamageGroup: getHeal fills it, showNumbers displays it and
 * applyHealth hands it to ChangeHealth, before or after the numbers as the action asks.
 */
#pragma once

#include <cstdint>

#include "rules/play/spells/BaseSpellHandler.h"
#include "rules/state/actions/DamageGroup.h"

namespace platform {
class Clock;
}

namespace quill {

class AttributeProvider;
class ChangeHealth;
class PlayerEffectsProvider;

/// Heals everybody on whom the component acts, up to their maximum.
class HealSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    std::int32_t getHeal(const SpellAction& action, const SpellComponent& component,
                         const Piece& piece) const;
    // The group comes as a shared pointer, so it stays alive while the chain is suspended.
    Chain<> showNumbers(Cast action, const SpellComponent& component, DamageGroupPtr heals);
    void applyHealth(const DamageGroup& heals);

    Inject<AttributeProvider> attributes_;
    Inject<ChangeHealth> changeHealth_;
    Inject<platform::Clock> clock_;
    Inject<PlayerEffectsProvider> playerEffects_;
};

}  // namespace quill

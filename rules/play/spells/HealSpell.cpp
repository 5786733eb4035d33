/*
 * Restores health to the pieces that a component reaches. doAction works out one amount for each
 * target and keeps them in a shared DamageGroup, which then feeds the animation, the numbers and
 * the health change, so the amounts shown are the amounts applied. They are fixed before the
 * animation starts and not worked out again after it.
 */
#include <algorithm>
#include <cstdint>

#include "base/Injector.h"
#include "platform/data/Numbers.h"
#include "platform/tween/Clock.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/effects/ChangeHealth.h"
#include "rules/play/effects/PlayerEffectsProvider.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/spells/BaseSpellHandler.h"
#include "rules/state/actions/DamageGroup.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

/// Heals everybody on whom the component acts, up to their maximum.
class HealSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    std::int32_t getHeal(const SpellAction& action, const SpellComponent& component,
                         const Piece& piece) const;
    Chain<> showNumbers(Cast action, const SpellComponent& component, DamageGroupPtr heals);
    void applyHealth(const DamageGroup& heals);

    Inject<AttributeProvider> attributes_;
    Inject<ChangeHealth> changeHealth_;
    Inject<platform::Clock> clock_;
    Inject<PlayerEffectsProvider> playerEffects_;
};

INJECTABLE(HealSpell)

template <>
ISpellHandler& findHandler<HealSpell>(Injector& injector) {
    return injector.get<HealSpell>();
}

Chain<> HealSpell::doAction(Cast action, const SpellComponent& component) {
    // Taken before the animation, so that the check at the end measures animation and numbers
    // together.
    const double begin = clock_->seconds();
    const auto heals = std::make_shared<DamageGroup>();
    for (const Piece& target : getAreaTargetsFromComp(*action, component).targets) {
        heals->add(target, getHeal(*action, component, target));
    }
    co_await doSpellAnimation(action, component, getAreaTarget(*action), heals->pieces(true));
    // Health changes once per cast: before the numbers for an instant update, after them
    // otherwise.
    if (action->instantUpdate) applyHealth(*heals);
    co_await showNumbers(action, component, heals);
    if (!action->instantUpdate) applyHealth(*heals);
    // A heal of which nothing was to be seen still takes a moment.
    if (clock_->seconds() - begin > 0.1) co_return;
    co_await animator_->moment(0.25);
}

// It is negative for a piece above its maximum.
std::int32_t HealSpell::getHeal(const SpellAction& action, const SpellComponent& component,
                                const Piece& piece) const {
    const std::int32_t missing = attributes_->maxHealth(piece) - piece->health();
    // A full heal skips the bonus, since the missing health is the cap anyway.
    if (component.getValue() == "full") return missing;
    const double bonus = playerEffects_->get(action.owner, "increase_heal");
    // With a maximum of 10, health 7, a value of 5 and a bonus of 1 this is min(6, 3) = 3.
    return std::min(platform::toInt32(getFullActiveValue(action, component, piece) + bonus),
                    missing);
}

Chain<> HealSpell::showNumbers(Cast action, const SpellComponent& component, DamageGroupPtr heals) {
    Together numbers;
    animator_->flyup(heals, "heal", numbers.add());
    // Without this wait the chain ends while numbers may still be showing, and doAction goes on.
    if (waitsForNumbers(*action, component, animator_->getData(*action, component))) {
        co_await numbers.over();
    }
}

void HealSpell::applyHealth(const DamageGroup& heals) {
    // The damage field carries the result of getHeal, with its sign unchanged.
    for (const DamageInstance& heal : heals.all()) changeHealth_->execute(heal.piece, heal.damage);
}

}  // namespace quill

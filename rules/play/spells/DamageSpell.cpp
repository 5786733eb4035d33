/*
 * Turns one damage component into a single DamageGroup and carries it through. Each living target
 * gets its own number: a base, plus the caster's bonus, passed through the damage formula as one
 * kind of strike. The whole group lands first, and only then do the animation, the health changes
 * and the numbers follow. Settling comes last, so a last will isn't dealt with before the blow has
 * been shown.
 */
#include <algorithm>
#include <cstdint>

#include "base/Injector.h"
#include "platform/data/Numbers.h"
#include "rules/play/combat/DamageDisplay.h"
#include "rules/play/combat/DamageSteps.h"
#include "rules/play/combat/ModifyDamage.h"
#include "rules/play/effects/PlayerEffectsProvider.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/specials/AttackSyncWhenBuildingDestroyed.h"
#include "rules/play/spells/BaseSpellHandler.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/state/actions/DamageGroup.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/ModifySpellModel.h"
#include "rules/state/pieces/ICombatObject.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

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
    std::int32_t getBonus(const SpellAction& action, std::int32_t damage) const;
    Chain<> showDamage(Cast action, const SpellComponent& component, DamageGroupPtr damage);

    Inject<AttackSyncWhenBuildingDestroyed> auras_;
    Inject<DamageDisplay> display_;
    Inject<DamageSteps> steps_;
    Inject<EffectsManager> effects_;
    Inject<ModifyDamage> formula_;
    Inject<PlayerEffectsProvider> playerEffects_;
    // Asked only for the damage of the previous attack.
    Inject<ModifySpellModel> turn_;
};

INJECTABLE(DamageSpell)

template <>
ISpellHandler& findHandler<DamageSpell>(Injector& injector) {
    return injector.get<DamageSpell>();
}

Chain<> DamageSpell::doAction(Cast action, const SpellComponent& component) {
    const Targets found = getAreaTargetsFromComp(*action, component);
    if (shouldCancel(*action, component, found)) co_return;
    // The group is shared because landing, display and settling all work on the same numbers, and
    // the display may still run when showDamage has returned.
    const auto damage = std::make_shared<DamageGroup>(getDamage(*action, component, found.targets));
    const auto changes = co_await steps_->land(damage);
    effects_->checkResolve();
    co_await doSpellAnimation(action, component, getAreaTarget(*action), damage->pieces(true),
                              found);
    co_await effects_->applyMaxHpSync(changes);
    co_await showDamage(action, component, damage);
    auras_->constrainAfterSpell(*damage);
    // Counted once for the component, however many pieces it hit.
    if (component.name == "sacrifice") match_->matchData()->trackSacrifice(action->owner);
    co_await steps_->settle(damage,
                            {.suppressLastWill = component.hasModifier("suppress_last_will")});
}

bool DamageSpell::shouldCancel(const SpellAction& action, const SpellComponent& component,
                               const Targets& found) const {
    // All three must hold. A component with another area goes on with an empty group, so its
    // animation still plays.
    return found.targets.empty() && component.area == "1" &&
           !match_->getExistingCombatObject(action.target);
}

DamageGroup DamageSpell::getDamage(const SpellAction& action, const SpellComponent& component,
                                   const Pieces& targets) const {
    DamageGroup damage;
    for (const Piece& target : targets) {
        // A target that is already dead gets no entry, so the group can be smaller than the list
        // of targets, or empty.
        if (!target->isDead()) damage.add(target, getSpellDamage(action, component, target));
    }
    return damage;
}

std::int32_t DamageSpell::getSpellDamage(const SpellAction& action, const SpellComponent& component,
                                         const Piece& target) const {
    if (component.getValue() == "lethal") {
        // Lethal damage covers health and armor, so 5 health and 2 armor give 7. It skips both
        // bonus and formula, which could change the number. A main base takes 0.
        return content_->definition(target).main_base ? 0 : target->health() + target->armor;
    }
    const std::int32_t base = getBaseDamage(action, component, target);
    const std::int32_t damage = base + getBonus(action, base);
    ModifyDamage::Strike strike;
    // Just one field of the strike is filled. A command other than these two counts as magic.
    if (component.command == "physical_damage") {
        strike.physical = damage;
    } else if (component.command == "true_damage") {
        strike.pure = damage;
    } else {
        strike.magic = damage;
    }
    return formula_->modify(strike, nullptr, target);
}

std::int32_t DamageSpell::getBaseDamage(const SpellAction& action, const SpellComponent& component,
                                        const Piece& target) const {
    const std::string& value = component.getValue();
    // The same number goes to each target, whatever its own health.
    if (value == "attack_damage") return turn_->getPreviousAttackDamage();
    if (!value.starts_with("__health_damage")) {
        return getFullActiveValue(action, component, target);
    }
    // The measure is the piece at the aimed tile, not the target being hit, so everybody takes the
    // same base. It is read while the group is being built, before the blow lands.
    const Piece aimed = match_->getCombatObject(action.target);
    const std::int32_t points = aimed ? aimed->health() + aimed->armor : 0;
    // With 5 health and 2 armor, "__health_damage" gives 6, and a longer value with that beginning
    // gives 7. When no piece is there, the first gives 1 and the second 0.
    return value == "__health_damage" ? std::max(points - 1, 1) : std::max(points, 0);
}

// What raises only cards doesn't raise what is cast by itself, nor what does no damage.
std::int32_t DamageSpell::getBonus(const SpellAction& action, std::int32_t damage) const {
    const std::int32_t bonus = platform::toInt32(playerEffects_->get(action.owner, "spellDamage"));
    // With a spellDamage of 1 and 2 more for cards only, a card with base 3 gets 3 extra. A
    // sub-action, or a base of 0, gets 1.
    if (action.subAction() || damage == 0) return bonus;
    return platform::toInt32(bonus + playerEffects_->get(action.owner, "spellDamageCardsOnly"));
}

Chain<> DamageSpell::showDamage(Cast action, const SpellComponent& component,
                                DamageGroupPtr damage) {
    const SpellSpriteData looks = animator_->getData(*action, component);
    Chain<> display = display_->execute(
        damage, {.hideDamage = looks.hideDamage, .fadeOut = looks.fadeOut}, action->instantUpdate);
    // Either the spell waits here until the numbers are done, or the match runs the display on its
    // own and doAction goes straight on to settling.
    if (waitsForNumbers(*action, component, looks)) {
        co_await display;
    } else {
        match_->run(std::move(display));
    }
}

}  // namespace quill

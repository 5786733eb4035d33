/*
 * Gives a component's effects to its targets or to the caster, or has EffectCommands change attack
 * and health. The values are read once into names and stacks before anything changes, so each
 * target gets the same. All changes to pieces happen between the beginning and the end of one
 * maximum health sync, whose result is applied after the animation. Pieces that lost their life on
 * the way are collected and die together at the end. A charge in hero mode leaves this path at
 * once.
 */
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/Injector.h"
#include "base/Split.h"
#include "platform/data/Numbers.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/spells/BaseSpellHandler.h"
#include "rules/play/spells/EffectCommands.h"
#include "rules/play/spells/SpellBaseDamageStrategy.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/content/GameMode.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/CombatObjectEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

/// Gives effects to pieces or to the caster, or changes attack and health outright.
class EffectSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    // The stack starts at 1, which is what a value without a bar gets.
    struct EffectToApply {
        std::string effectName;
        std::int32_t stack = 1;
    };
    std::vector<EffectToApply> plan(const SpellAction& action,
                                    const SpellComponent& component) const;
    /// Reads "name" or "name|stack".
    EffectToApply read(const std::string& value, const SpellAction& action) const;
    /// A number, or so many for each living unit of a creature type.
    std::int32_t getStack(const std::string& expression, std::string_view owner) const;
    void apply(const Piece& piece, const SpellAction& action, const SpellComponent& component,
               const std::vector<EffectToApply>& effects);
    /// In some matches a charge lets new units act at once.
    void chargeHeroes(const Pieces& pieces);

    Inject<EffectCommands> commands_;
    Inject<EffectsManager> manager_;
    Inject<GetCardInfo> cardInfo_;
    Inject<PlayerEffectsManager> players_;
    Inject<SpellBaseDamageStrategy> values_;
};

INJECTABLE(EffectSpell)

template <>
ISpellHandler& findHandler<EffectSpell>(Injector& injector) {
    return injector.get<EffectSpell>();
}

Chain<> EffectSpell::doAction(Cast action, const SpellComponent& component) {
    // This branch returns before the sync and the animation, so its pieces only get their effects
    // and events.
    if (component.name == "charge_3" && match_->isHeroMode()) {
        chargeHeroes(getAreaTargetsFromComp(*action, component).targets);
        co_return;
    }
    const auto effects = plan(*action, component);
    // Has to come before the first effect is added, since endMaxHpSync works out the changes from
    // this starting point.
    const auto before = manager_->beginMaxHpSync();
    const platform::Point point = getAreaTarget(*action);
    Pieces targets, killed;
    // The effect goes to the caster here, and both lists of pieces stay empty.
    if (component.targets == "player") {
        if (!effects.empty()) players_->add(action->owner, effects.front().effectName);
    } else {
        targets = getAreaTargetsFromComp(*action, component).targets;
        for (const Piece& piece : targets) {
            // Remembered so that a piece already dead before this cast isn't sent to die a second
            // time.
            const bool wasDead = piece->isDead();
            apply(piece, *action, component, effects);
            if (piece->isDead() && !wasDead) killed.push_back(piece);
        }
    }
    const auto changes = manager_->endMaxHpSync(before);
    const SpellSpriteData look = animator_->getData(*action, component);
    const bool isSeen = look.hasAnimation() || !look.sound.empty();
    // With neither animation nor sound there is nothing to show on the pieces, so none are passed.
    co_await doSpellAnimation(action, component, point, isSeen ? targets : Pieces());
    co_await manager_->applyMaxHpSync(changes);
    // For one, a piece without attack that exchanges it for its health.
    if (!killed.empty()) co_await manager_->die(killed);
}

std::vector<EffectSpell::EffectToApply> EffectSpell::plan(const SpellAction& action,
                                                          const SpellComponent& component) const {
    std::vector<EffectToApply> effects;
    const Spell* card = content_->card(action.spell);
    // A command excludes effects: the component's value is then meant for EffectCommands and must
    // not be read as an effect name.
    if (!component.command.empty() || !card) return effects;
    std::vector<std::string> values = component.values;
    // Only the first value goes through the card info, which settles its name; the others are
    // taken as written.
    if (!values.empty()) values.front() = cardInfo_->getValueNameFromComp(*card, component);
    for (const std::string& value : values) {
        EffectToApply effect = read(value, action);
        // A stack can come out as 0, for instance when no unit of a counted type is there, and
        // such an effect is dropped.
        if (effect.stack > 0 && !effect.effectName.empty()) effects.push_back(std::move(effect));
    }
    return effects;
}

EffectSpell::EffectToApply EffectSpell::read(const std::string& value,
                                             const SpellAction& action) const {
    const auto parts = split(value, '|');
    // Without a bar, find gives npos and substr returns the whole value as the name.
    EffectToApply effect{value.substr(0, value.find('|'))};
    if (parts.size() > 1) effect.stack = getStack(parts[1], action.owner);
    if (action.multiplier != 0) {
        // The product is made in double because multiplying 32-bit integers could overflow.
        // "attack_100|2" with a multiplier of 3 gives a stack of 6.
        effect.stack = platform::toInt32(double(effect.stack) * action.multiplier);
    }
    return effect;
}

std::int32_t EffectSpell::getStack(const std::string& expression, std::string_view owner) const {
    const auto number = [](const std::string& text) {
        return platform::toInt32(platform::toNumber(text));
    };
    // If both words occur, the owned one wins.
    const bool isOfOwner = expression.find("value_type_owned") != expression.npos;
    const bool isOfAny = expression.find("value_type_any") != expression.npos;
    if (!isOfOwner && !isOfAny) return number(expression);
    auto parts = split(expression, ',');
    // Missing parts become empty strings, so the indexes below stay in range. In
    // "value_type_owned,beast,2" the last part is the factor, so three beasts of the owner give 6.
    parts.resize(3);
    return number(parts[2]) * values_->countOfType(parts[1], isOfOwner ? owner : "");
}

void EffectSpell::apply(const Piece& piece, const SpellAction& action,
                        const SpellComponent& component,
                        const std::vector<EffectToApply>& effects) {
    // The list is empty whenever there is a command, so a piece gets either effects or a command,
    // not both.
    for (const auto& [name, stack] : effects) manager_->add(piece, name, stack);
    if (!component.command.empty()) {
        commands_->execute(component.command, piece, component.getValue(), action.owner);
    }
    // Sent once for each piece after all its changes, so listeners see the final state.
    send(CombatObjectEvent::UPDATE, piece);
}

void EffectSpell::chargeHeroes(const Pieces& pieces) {
    const GameMode* mode = content_->mode();
    for (const Piece& piece : pieces) {
        // Unless the mode lifts summon sickness, a charge is worth one more move. Otherwise the
        // two effects that hold a new unit back are cleared, and no move is added.
        if (!mode || !mode->chargeIgnoreSummonSick) {
            manager_->add(piece, "permanent_move_increase", 1);
            continue;
        }
        piece->clearEffect("summon_sick_attack");
        piece->clearEffect("summon_sick_move");
        send(CombatObjectEvent::UPDATE, piece);
        send(CombatObjectEvent::HEALTH_DISPLAY_UPDATE, piece);
    }
}

}  // namespace quill

/*
 * Sends targeted pieces back to hands, in one or more rounds for a cast. doAction first sums up
 * the modifiers that the caster's pieces grant, then each returnOnce picks and removes its
 * targets, hands out the cards, settles auras and maximum health without the lost pieces and
 * finally plays the animation. The piece objects outlive their place on the board, as giveCard and
 * the animation still read from them.
 */
#include <string>

#include "base/Injector.h"
#include "base/OrderedMap.h"
#include "rules/play/effects/ChangeCombatObjects.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/show/CardFeedback.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/specials/AttackSyncWhenBuildingDestroyed.h"
#include "rules/play/spells/BaseSpellHandler.h"
#include "rules/play/spells/CardMod.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/SpellEvent.h"
#include "rules/state/pieces/ICombatObject.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

/// Takes pieces off the board and gives their cards back to the players who once played them.
class ReturnToHandSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    using Numbers = OrderedMap<std::int32_t>;

    Chain<> returnOnce(Cast action, const SpellComponent& component, Numbers friendlyMods);
    Pieces takeTargets(SpellAction& action, const SpellComponent& component);
    void giveCard(const Piece& piece, const SpellAction& action, const SpellComponent& component,
                  const Numbers& friendlyMods);
    /// What the caster's pieces do to cards that come back to the caster.
    Numbers getFriendlyMods(const std::string& caster) const;

    Inject<AttackSyncWhenBuildingDestroyed> auras_;
    Inject<CardFeedback> feedback_;
    Inject<ChangeCombatObjects> board_;
    Inject<EffectsManager> effects_;
    Inject<EffectsProvider> effectsOf_;
};

INJECTABLE(ReturnToHandSpell)

template <>
ISpellHandler& findHandler<ReturnToHandSpell>(Injector& injector) {
    return injector.get<ReturnToHandSpell>();
}

Chain<> ReturnToHandSpell::doAction(Cast action, const SpellComponent& component) {
    // Also from pieces that are about to leave.
    const Numbers friendlyMods = getFriendlyMods(action->owner);
    // A multiplier of 0 counts as one round. Each round looks for its targets anew, so a later one
    // works on the board that the earlier one left.
    const std::int32_t times = action->multiplier == 0 ? 1 : action->multiplier;
    for (std::int32_t i = 0; i < times; ++i) {
        co_await returnOnce(action, component, friendlyMods);
    }
}

Chain<> ReturnToHandSpell::returnOnce(Cast action, const SpellComponent& component,
                                      Numbers friendlyMods) {
    // The sync has to begin before the pieces go and end once they are gone, so that the
    // difference holds what their departure changed.
    const auto before = effects_->beginMaxHpSync();
    const Pieces taken = takeTargets(*action, component);
    for (const Piece& piece : taken) giveCard(piece, *action, component, friendlyMods);
    if (!taken.empty()) send(SpellEvent::LIST_UPDATED);
    auras_->constrainWithout(taken);
    co_await effects_->applyMaxHpSync(effects_->endMaxHpSync(before));
    // The sync above is finished even when nothing was taken; there is just nothing to animate.
    if (taken.empty()) co_return;
    SpellAnimationRequest request = describeAnimation(action, component, {}, taken);
    request.centre.reset();
    co_await answered([&](Done done) { animator_->spellAnimation(request, std::move(done), {}); });
}

Pieces ReturnToHandSpell::takeTargets(SpellAction& action, const SpellComponent& component) {
    Pieces taken = getAreaTargetsFromComp(action, component).targets;
    std::erase_if(taken, [&](const Piece& piece) {
        // Main bases and pieces whose definition has no name stay where they are. They drop out of
        // the list before the removal, so they bring no card either.
        const ICombatObject& definition = content_->definition(piece);
        return definition.name.empty() || definition.main_base;
    });
    for (const Piece& piece : taken) board_->removeInstance(piece);
    return taken;
}

void ReturnToHandSpell::giveCard(const Piece& piece, const SpellAction& action,
                                 const SpellComponent& component, const Numbers& friendlyMods) {
    // A piece that has changed sides goes back to its first owner; the current owner counts when
    // no first one is noted.
    const std::string& receiver =
        piece->originalOwner.empty() ? piece->owner() : piece->originalOwner;
    // Pieces of npc leave the board without a card.
    if (receiver == "npc") return;
    // A command names the card to give in place of the piece's own.
    std::string name =
        component.command.empty() ? content_->definition(piece).spell_display : component.command;
    if (piece->isFoil) name.insert(0, GetCardInfo::SHINY);
    const HandCard card = match_->addSpell(receiver, name, {}, false);
    // Without a card there is nothing to mark, yet the piece has already left the board.
    if (!card) return;
    feedback_->comesFrom(card, piece->tile());
    Numbers mods;
    for (const std::string& value : component.values) {
        const CardMod mod = CardMod::read(value, 0);
        // Component values of the same name replace each other, while the friendly ones below are
        // added: a component value of 2 and a friendly sum of -1 give 1.
        mods[mod.name] = mod.number;
    }
    if (receiver == action.owner) {
        for (const auto& [mod, number] : friendlyMods) mods[mod] += number;
    }
    for (const auto& [mod, number] : mods) card->setMod(mod, number);
}

ReturnToHandSpell::Numbers ReturnToHandSpell::getFriendlyMods(const std::string& caster) const {
    Numbers mods;
    for (const Piece& piece : match_->getCombatObjects()) {
        if (piece->isDead() || piece->owner() != caster) continue;
        for (const std::string& value : effectsOf_->getEffectsWithStringValues(
                 piece, "returnToHandMod", EffectFilter::BASIC)) {
            const CardMod mod = CardMod::read(value, 0);
            // Adds up across pieces and values: two pieces with -1 each make -2.
            mods[mod.name] += mod.number;
        }
    }
    return mods;
}

}  // namespace quill

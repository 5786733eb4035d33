/*
 * Adds cards for the caster, one at a time with a pause after each. doAction first settles which
 * card it is and which mods it carries, then lets limit cut the number down, and preloads the card
 * only if at least one is left to give. The count towards a limit is kept as an effect on the
 * caster's main base, so it carries over from one cast to the next.
 */
#include <algorithm>
#include <string>

#include "base/Injector.h"
#include "base/Split.h"
#include "platform/data/Numbers.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/show/CardFeedback.h"
#include "rules/play/spells/BaseSpellHandler.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/SpellEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

/// Gives the caster new cards, such as another form of the card that they played.
class ReplaceCardSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    bool isTargetAlive(const SpellAction& action) const;
    /// How many of the cards the caster may still get in this match, which are counted from now on.
    std::int32_t limit(std::int32_t count, const std::string& card, const SpellAction& action,
                       const SpellComponent& component);

    Inject<CardFeedback> feedback_;
    Inject<EffectsManager> effects_;
    Inject<EffectsProvider> effectsOf_;
    Inject<GetMainBase> mainBase_;
};

INJECTABLE(ReplaceCardSpell)

template <>
ISpellHandler& findHandler<ReplaceCardSpell>(Injector& injector) {
    return injector.get<ReplaceCardSpell>();
}

Chain<> ReplaceCardSpell::doAction(Cast action, const SpellComponent& component) {
    if (component.command == "onKill" && isTargetAlive(*action)) co_return;

    std::string card;
    PlayerSpell::Mods mods;
    // A rebound card is named after the played one, so "x" gives "x_rebound", and it carries the
    // target of this cast as forbidden.
    if (component.command == "rebound") {
        card = action->spell + "_rebound";
        mods["rebound"] = "1";
        mods["forbid_target"] = action->target;
    } else {
        card = content_->valueOf(component, action->spell);
    }
    // An optional second value names one more mod, for rebound cards as well.
    if (component.values.size() > 1) mods[component.values[1]] = "1";

    const std::int32_t count =
        limit(action->multiplier == 0 ? 1 : action->multiplier, card, *action, component);
    if (count > 0) feedback_->preload(card, action->owner, {});
    for (std::int32_t i = 0; i < count; ++i) {
        feedback_->comesFrom(match_->addSpell(action->owner, card, mods, false), action);
        send(SpellEvent::LIST_UPDATED);
        co_await Pause{0.7};
    }
}

bool ReplaceCardSpell::isTargetAlive(const SpellAction& action) const {
    // Who has fled to a hand still lives.
    const Piece target = match_->getCombatObject(action.target);
    // A target that can't be found counts as dead, so "onKill" then gives its cards.
    return target && !target->isDead();
}

std::int32_t ReplaceCardSpell::limit(std::int32_t count, const std::string& card,
                                     const SpellAction& action, const SpellComponent& component) {
    // "limit,2"
    if (!component.command.starts_with("limit")) return count;
    auto parts = split(component.command, ',');
    // Makes sure that parts[1] exists even if the command has no comma.
    parts.resize(2);
    // The card's name is in the key, so each card has its own count.
    const std::string key = "card_limit_" + card;
    const Piece castle = mainBase_->findByOwner(action.owner);
    const std::int32_t given =
        platform::toInt32(effectsOf_->getEffects(castle, key, EffectFilter::BASIC));
    // With "limit,2", one card already given and three asked for, this is min(3, 2 - 1) = 1. It
    // can reach zero or less, and then nothing is counted and doAction gives no card.
    count = std::min(count, platform::toInt32(parts[1]) - given);
    // Counted here, before doAction hands out the cards, so the whole number returned is already
    // used up.
    for (std::int32_t i = 0; i < count; ++i) effects_->add(castle, key, 1, true);
    return count;
}

}  // namespace quill

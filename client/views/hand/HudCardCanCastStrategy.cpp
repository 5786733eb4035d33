/*
 * Tells whether a card of the hand can be played now and whether a lesson disables it. The gold is
 * read once for the whole hand by createCardStatusCache() and then passed to canCast() for each
 * card.
 */
#include "client/views/hand/HudCardCanCastStrategy.h"

#include "client/core/tutorial/LessonLocks.h"
#include "rules/play/casting/AllowSpellStrategy.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/hand/PlayerResourceModel.h"
#include "rules/play/orders/GameActionAuthorizer.h"
#include "rules/play/tutorial/NuxRestrict.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(HudCardCanCastStrategy)

CardsInHand HudCardCanCastStrategy::createCardStatusCache() const {
    // canCast() is given only the gold, so the caller has to heed enabled itself.
    return {.enabled = !lesson_->isLockHudIncludingCards(),
            .yourGold = resources_->getGold(player_->id())};
}

bool HudCardCanCastStrategy::canCast(const HandCard& card, std::int32_t yourGold) const {
    if (!card || !match_->current()) return false;
    const Spell* spell = spells_->getSpell(card->name, match_->currentVersion());
    // The order matters: the spell is null when the model doesn't know it, and must be checked
    // before its cost is asked for. A cost equal to the gold is still affordable.
    return spell && authorizer_->canSelectSpell() &&
           attributes_->cost(*spell, card.get(), player_->id()) <= yourGold &&
           allow_->hasTargets(card) && allow_->isPassRestrictions(card);
}

bool HudCardCanCastStrategy::nuxDisable(const HandCard& card) const {
    // With no card or no match the answer is "disabled", in line with canCast() saying no.
    if (!card || !match_->current()) return true;
    const Spell* spell = spells_->getSpell(card->name, match_->currentVersion());
    // This rule bars only spells that have a unit or building display; the rules below bar every
    // card alike.
    if (restrict_->forceSpellAttack() && spell && !spell->unitOrBuildingDisplay.empty())
        return true;
    return restrict_->forceMove || restrict_->forceAttackTarget || restrict_->forceAttackAny ||
           restrict_->preventAllActions();
}

}  // namespace quill

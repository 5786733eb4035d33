/*
 * Decides whether a card in the hand can be played and whether the tutorial holds it back. The
 * gold is read once into the cache and handed to canCast() as a number, so that it needn't be
 * fetched for each card. A null card or no current match gives the strict answer in both checks:
 * not castable, and disabled.
 */
#include "views/game/hud/hand/HudCardCanCastStrategy.h"

#include "core/game/cards/Spell.h"
#include "core/game/cards/SpellModel.h"
#include "core/game/gameplay/actions/GameActionAuthorizer.h"
#include "core/game/gameplay/combat/AttributeProvider.h"
#include "core/game/gameplay/player/CurrentPlayer.h"
#include "core/game/gameplay/resource/PlayerResourceModel.h"
#include "core/game/gameplay/spells/play/AllowSpellStrategy.h"
#include "core/game/match/MatchModel.h"
#include "core/game/nux/IsTutorialStrategy.h"
#include "core/game/nux/NuxModel.h"
#include "core/game/nux/NuxRestrict.h"

namespace client {

INJECTABLE(HudCardCanCastStrategy)

CardsInHand HudCardCanCastStrategy::createCardStatusCache() const {
    // The hand is switched off only in tutorial 3, at turn count 1, until that step is complete.
    const bool isWatching = tutorial_->isTutorialNumber(3) && tutorial_->isTurnCount(1) &&
                            !nux_->isComplete("WarlockZoneEnemy");
    return {.enabled = !isWatching, .yourGold = resources_->getGold(player_->id())};
}

bool HudCardCanCastStrategy::canCast(const HandCard& card, std::int32_t yourGold) const {
    if (!card || !match_->current()) return false;
    const Spell* spell = spells_->getSpell(card->name, match_->currentVersion());
    // The spell is checked before cost() uses it. The cost may equal the gold: 3 can be paid with
    // 3.
    return spell && authorizer_->canSelectSpell() &&
           attributes_->cost(*spell, card.get(), player_->id()) <= yourGold &&
           allow_->hasTargets(card) && allow_->isPassRestrictions(card);
}

bool HudCardCanCastStrategy::nuxDisable(const HandCard& card) const {
    if (!card || !match_->current()) return true;
    const Spell* spell = spells_->getSpell(card->name, match_->currentVersion());
    // A forced spell attack holds back only cards that bring a unit or building; the restrictions
    // below hold back every card.
    if (restrict_->forceSpellAttack() && spell && !spell->unitOrBuildingDisplay.empty())
        return true;
    return restrict_->forceMove || restrict_->forceAttackTarget || restrict_->forceAttackAny ||
           restrict_->preventAllActions();
}

}  // namespace client

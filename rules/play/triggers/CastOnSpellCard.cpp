/*
 * Springs a trap before a card is cast and lets the pieces on the board answer it afterwards, for
 * cards that bring no unit or building. Both entry points ask find() first. beforeCast then turns
 * to the traps of the target's owner, while checkSpell goes from piece to piece and gathers each
 * one's answers just before casting them.
 */
#include "rules/play/triggers/CastOnSpellCard.h"

#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/triggers/ActivateEventSpells.h"
#include "rules/play/triggers/SpringTrap.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(CastOnSpellCard)

const Spell* CastOnSpellCard::find(const SpellAction& action) const {
    const Spell* card = content_->card(action.spell);
    return card && card->unitOrBuildingDisplay.empty() ? card : nullptr;
}

Chain<> CastOnSpellCard::beforeCast(std::shared_ptr<SpellAction> action) {
    if (!find(*action) || action->isSubAction) co_return;
    const Piece target = match_->getUnit(action->target);
    if (!target || target->owner() == action->owner) co_return;
    co_await traps_->execute(target->owner(), "trapOnSpellCastOnUnit", target);
}

Chain<> CastOnSpellCard::checkSpell(std::shared_ptr<SpellAction> action) {
    const Spell* card = find(*action);
    if (!card) co_return;
    Pieces pieces = match_->getCombatObjects();
    std::erase_if(pieces, [](const Piece& piece) { return piece->isDead(); });
    for (const Piece& piece : pieces) {
        // Asked again, since the casts of earlier pieces are awaited in this loop and may have
        // killed this one after the list was filtered.
        if (piece->isDead()) continue;
        const auto cards = answers(piece, *action, *card);
        if (!cards.empty()) co_await casts_->execute(piece->owner(), piece, cards);
    }
}

std::vector<std::string> CastOnSpellCard::answers(const Piece& piece, const SpellAction& action,
                                                  const Spell& card) const {
    const auto texts = [&](std::string_view kind) {
        return effects_->getEffectsWithStringValues(piece, kind, EffectFilter::BASIC);
    };
    // Casts from an EventSpellsActivateGroup are sub-actions, so an answer doesn't set off
    // "castOnSpellCard" in its turn.
    if (action.isSubAction) {
        return card.trapReveal.empty() ? std::vector<std::string>() : texts("castOnTrapActivated");
    }
    std::vector<std::string> cards;
    const bool isForOwnTraps = content_->flag("feb2018fixes");
    // With the flag on, a played trap is answered by its player's own pieces; with it off, by
    // those of both sides.
    if (card.trap && (!isForOwnTraps || piece->owner() == action.owner)) {
        cards = texts("castOnTrapPlayed");
    }
    const auto more = texts("castOnSpellCard");
    cards.insert(cards.end(), more.begin(), more.end());
    return cards;
}

}  // namespace quill

/*
 * Collects the price of a cast from action.owner. For a card played from the hand it finds the
 * card, takes the gold, removes the card and then the chosen discards; the charges are spent for
 * sub-actions too. The gold must be worked out before spendCharges() runs, since that removes the
 * "unitCost" effects from the owner's castle.
 */
#include "rules/play/casting/PayForSpell.h"

#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/hand/PlayerResourceModel.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/cards/PlayerSpells.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

INJECTABLE(PayForSpell)

void PayForSpell::execute(SpellAction& action, const Spell& spell) const {
    if (!action.isSubAction) {
        // First the card, since what others did to it may make it cheaper.
        if (!action.getLocalSpell()) action.setLocalSpell(findInHand(action));
        // Held in a local so that the price and the removal concern the same card.
        const HandCard card = action.getLocalSpell();
        resources_->lose(action.owner, attributes_->cost(spell, card.get(), action.owner));
        match_->removeSpell(action.owner, card);
        discard(action);
    }
    spendCharges(action, spell);
}

HandCard PayForSpell::findInHand(const SpellAction& action) const {
    const PlayerSpells* hand = match_->getPlayerSpells(action.owner);
    if (!hand) return nullptr;
    const HandCard card = hand->findByCardId(action.cardId);
    // The card's id decides; ordinal and name are consulted only if no card in the hand has that
    // id.
    return card ? card : hand->findByOrdinalOrName(action.localOrdinal, action.spell);
}

void PayForSpell::discard(const SpellAction& action) const {
    const PlayerSpells* hand = match_->getPlayerSpells(action.owner);
    for (const SpellData::Discard& chosen : action.spellData.discard) {
        HandCard card = hand ? hand->findByCardId(chosen.id) : nullptr;
        // Falls back to the name when the id isn't found, with -1 in place of an ordinal.
        if (hand && !card) card = hand->findByOrdinalOrName(-1, chosen.name);
        match_->removeSpell(action.owner, card);
    }
}

void PayForSpell::spendCharges(const SpellAction& action, const Spell& spell) const {
    if (spell.unitOrBuildingDisplay.empty()) return;
    const Piece castle = mainBase_->findByOwner(action.owner);
    if (!castle) return;
    // The general effect goes first, even when the display name belongs to no unit. A unit with
    // the types a and b then also uses up "unitCost|a" and "unitCost|b".
    effects_->removeForEffectStr(castle, "unitCost");
    const Unit* unit = content_->unit(spell.unitOrBuildingDisplay);
    if (!unit) return;
    for (const std::string& type : unit->getCreatureTypeList()) {
        effects_->removeForEffectStr(castle, "unitCost|" + type);
    }
}

}  // namespace quill

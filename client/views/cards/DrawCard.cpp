#include "client/views/cards/DrawCard.h"

#include "client/core/cards/CardTexts.h"
#include "client/views/cards/CardArt.h"
#include "client/views/cards/CardSprite.h"
#include "client/views/cards/CardValues.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(DrawCard)

void DrawCard::update(CardSprite& card, const std::string& name, const HandCard& playerSpell,
                      const CardOptions& options, const std::string& version) const {
    card.owner = options.owner.empty() ? player_->id() : options.owner;
    card.version = version.empty() ? match_->currentVersion() : version;
    card.playerSpell = playerSpell;
    const Spell* spell = spells_->getSpell(name, card.version);
    if (!spell) return art_->drawFace(card, name);
    const bool isHidden = spell->trap && options.fromPlay && card.owner != player_->id();
    if (isHidden) return art_->drawFace(card, std::string(TRAP));
    card.setQuantAndRarityMode(options.quantAndRarityMode);
    card.updateQuantity(options.quantity, options.bigQuantity, options.quantityEvenNone);
    const bool isOther = card.spellName != name;
    card.spellName = name;
    write(card, *spell, options);
    values_->draw(card, *spell, options);
    if (isOther) art_->draw(card, *spell);
}

void DrawCard::write(CardSprite& card, const Spell& spell, const CardOptions& options) const {
    const std::string& source = GetCardInfo::getSourceNameFromSpell(spell);
    card.updateTitle(info_->getTitleFromName(source, card.version), options.largeTitleMode);
    card.updateType(types_->get(spell, card.version));
    if (options.hideText) return card.updateDescription("");
    card.updateDescription(descriptions_->build(source, card.version),
                           descriptions_->joke(source, card.version));
}

}  // namespace quill

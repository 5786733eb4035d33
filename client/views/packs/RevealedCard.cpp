/*
 * Requests a card from the pool for one pack entry, scales it, and puts a rarity label on it, or a
 * loot label if the entry is no spell in that version.
 */
#include "client/views/packs/RevealedCard.h"

#include "client/framework/localization/LocalizationRepository.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/DrawCard.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"

namespace quill {

INJECTABLE(RevealedCard)

HeldCard RevealedCard::make(const std::string& entry, const std::string& version,
                            double scale) const {
    constexpr double SMALL = 0.5;
    constexpr double VERY_SMALL = 0.45;
    // At 0.48 only the title grows; at 0.4 the text is hidden too. Exactly 0.5 changes nothing.
    const CardOptions options{.hideText = scale < VERY_SMALL, .largeTitleMode = scale < SMALL};
    HeldCard card(cards_->request(entry, {}, options, version));
    card->setContainerScale(scale);
    if (const Spell* spell = spells_->getSpell(entry, version)) {
        card->showRarity(texts_->getText("rarity." + spell->category), spell->category, true);
    } else {
        // Both kinds of loot share one category and differ only in their words.
        const bool isPoints = entry.starts_with(DrawCard::POINTS);
        card->showRarity(texts_->getText(isPoints ? "rarity.cpLoot" : "rarity.bonusLoot"), "loot",
                         true);
    }
    return card;
}

}  // namespace quill

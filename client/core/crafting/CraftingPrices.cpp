#include "client/core/crafting/CraftingPrices.h"

#include "client/core/cards/CardModel.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/content/MetaGameConfig.h"
#include "client/core/crafting/SpecialEventModel.h"
#include "client/core/currencies/ShowNotEnoughCP.h"
#include "client/core/servers/ServerClock.h"
#include "economy/CardPrices.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"

namespace quill {

INJECTABLE(CraftingPrices)

void CraftingPrices::postConstruct() {
    wares_->add(KIND, [this](const std::string& card, const std::string& version) {
        const Subject subject = find(card, version);
        return subject ? Ware{double(toWrite(subject, version)), titleOf(card, version)} : Ware();
    });
}

CraftingPrices::Subject CraftingPrices::find(const std::string& card, const std::string& version) {
    return {rows_->get(card, version), spells_->getSpell(card, version), cards_->getQuantity(card)};
}

std::int32_t CraftingPrices::toWrite(const Subject& subject, const std::string& version) {
    return CardPrices::toWrite(*subject.row, subject.card->category,
                               events_->getCurrentEvent(version, clock_->now()));
}

std::int32_t CraftingPrices::toScrape(const Subject& subject) const {
    return CardPrices::toScrape(*subject.row, {subject.owned, config_->cardSellStackThreshold},
                                config_->cardChangeBonusDays, clock_->now());
}

bool CraftingPrices::isRecentlyChanged(const Card& card) const {
    return CardPrices::isRecentlyChanged(card, config_->cardChangeBonusDays, clock_->now());
}

std::string CraftingPrices::titleOf(const std::string& card, const std::string& version) const {
    const std::string title = info_->getTitleFromName(card, version);
    return GetCardInfo::isShinyFromName(card) ? title + " " + localeText("foil.suffix") : title;
}

}  // namespace quill

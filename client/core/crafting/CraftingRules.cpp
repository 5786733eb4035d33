#include "client/core/crafting/CraftingRules.h"

#include "client/core/cards/CardModel.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/content/MetaGameConfig.h"
#include "client/core/decks/DeckCopyLimitStrategy.h"
#include "client/core/ranks/RanksModel.h"
#include "client/core/servers/ServerClock.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/core/store/SpecialEventModel.h"
#include "economy/Card.h"
#include "economy/CardPrices.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"

namespace quill {

INJECTABLE(CraftingRules)

CraftingRules::Subject CraftingRules::find(const std::string& card, const std::string& version) {
    return {rows_->get(card, version), spells_->getSpell(card, version), cards_->getQuantity(card)};
}

std::int32_t CraftingRules::craftPrice(const Subject& subject, const std::string& version) {
    return CardPrices::toWrite(*subject.row, subject.card->category,
                               events_->getCurrentEvent(version, clock_->now()));
}

std::int32_t CraftingRules::sellPrice(const Subject& subject) const {
    return CardPrices::toScrape(*subject.row, {subject.owned, limits_->getForCrafting()},
                                config_->cardChangeBonusDays, clock_->now());
}

bool CraftingRules::usesShards() const { return server_->useShards; }

std::int32_t CraftingRules::getCraftPrice(const std::string& card, const std::string& version) {
    const Subject subject = find(card, version);
    return subject ? craftPrice(subject, version) : 0;
}

std::int32_t CraftingRules::getSellPrice(const std::string& card, const std::string& version) {
    const Subject subject = find(card, version);
    return subject ? sellPrice(subject) : 0;
}

bool CraftingRules::isRecentlyChanged(const Card& card) const {
    return CardPrices::isRecentlyChanged(card, config_->cardChangeBonusDays, clock_->now());
}

bool CraftingRules::lacksBaseCard(const Card& card) const {
    return card.foil_require_base_card && GetCardInfo::isShinyFromName(card.spell_name) &&
           cards_->getQuantity(GetCardInfo::getBaseSpellName(card.spell_name)) <= 0;
}

bool CraftingRules::isReleased(const Card& card) const {
    return clock_->now() >= card.getCraftingReleaseTime();
}

std::optional<CraftingRules::Buttons> CraftingRules::getButtons(const std::string& card,
                                                                const std::string& version) {
    const Subject subject = find(card, version);
    if (!subject) return std::nullopt;
    const bool keepsSingleCards = server_->noSellIndividualCards && subject.row->set != "legacy" &&
                                  !isRecentlyChanged(*subject.row);
    return Buttons{.craftPrice = craftPrice(subject, version),
                   .sellPrice = sellPrice(subject),
                   .canCraft = !whyNotCraft(card, version),
                   .canDisenchant = !whyNotDisenchant(card, version),
                   .showsDisenchant = !keepsSingleCards};
}

std::optional<CraftingRules::Refusal> CraftingRules::whyNotCraft(const std::string& card,
                                                                 const std::string& version) {
    const Subject subject = find(card, version);
    if (!subject) return std::nullopt;
    const Card& row = *subject.row;
    if (subject.owned >= limits_->getForCrafting()) {
        return Refusal{localeText("collection.haveTooMany")};
    }
    if (row.exclusive || craftPrice(subject, version) <= 0) {
        return Refusal{otherWay(subject, version)};
    }
    if (lacksBaseCard(row)) return Refusal{localeText("collection.requireBaseCard")};
    if (isReleased(row)) return std::nullopt;
    return Refusal{localeText("craft.notReleased.body", {row.craftingReleaseDate}),
                   localeText("craft.notReleased.title")};
}

std::string CraftingRules::otherWay(const Subject& subject, const std::string& version) {
    const Spell& card = *subject.card;
    if (card.category == "tournament") return localeText("craft.tournamentOnly");
    if (const std::int32_t rank = ranks_->getRankForCard(card.name, version)) {
        return localeText("craft.rankUpOnly", {std::to_string(rank)});
    }
    if (card.category == "starter" && !card.team.empty()) {
        return localeText("collection.starter.unlockFaction",
                          {localeText("team.singular." + card.team)});
    }
    return localeText(subject.row->exclusive ? "collection.noCraft.exclusive"
                                             : "craft.cannotCraft");
}

std::optional<CraftingRules::Refusal> CraftingRules::whyNotDisenchant(const std::string& card,
                                                                      const std::string& version) {
    const Subject subject = find(card, version);
    if (!subject) return std::nullopt;
    if (subject.card->category == "starter") return Refusal{localeText("craft.cannotDestroy")};
    // The price of the plain card tells it for foils, too.
    if (subject.row->exclusive || subject.row->shard_sell_price <= 0) {
        return Refusal{localeText("collection.noCraft.exclusive")};
    }
    if (subject.owned <= 0) return Refusal{localeText("collection.dontHave")};
    return std::nullopt;
}

std::string CraftingRules::getTitle(const std::string& card, const std::string& version) const {
    const std::string title = info_->getTitleFromName(card, version);
    return GetCardInfo::isShinyFromName(card) ? title + " " + localeText("foil.suffix") : title;
}

}  // namespace quill

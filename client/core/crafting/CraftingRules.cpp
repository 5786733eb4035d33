#include "client/core/crafting/CraftingRules.h"

#include "client/core/collection/UserCardsModel.h"
#include "client/core/content/MetaGameConfig.h"
#include "client/core/currencies/UserCurrencyModel.h"
#include "client/core/ranks/RanksModel.h"
#include "client/core/servers/ServerClock.h"
#include "client/core/servers/ServerConfigData.h"
#include "economy/Card.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/Spell.h"

namespace quill {

INJECTABLE(CraftingRules)

bool CraftingRules::usesShards() const { return server_->useShards; }

Currency CraftingRules::currency() const {
    return usesShards() ? Currency::SHARDS : Currency::CARD_POINTS;
}

std::optional<CraftingRules::Deal> CraftingRules::toCraft(const std::string& card,
                                                          const std::string& version) {
    const Subject subject = prices_->find(card, version);
    if (!subject) return std::nullopt;
    Deal deal{prices_->titleOf(card, version), prices_->toWrite(subject, version)};
    refuseToCraft(deal, subject, version);
    return deal;
}

void CraftingRules::refuseToCraft(Deal& deal, const Subject& subject, const std::string& version) {
    const Card& row = *subject.row;
    if (subject.owned >= config_->cardSellStackThreshold) {
        deal.refusal = localeText("collection.haveTooMany");
    } else if (row.exclusive || deal.price <= 0) {
        deal.refusal = otherWay(subject, version);
    } else if (lacksBaseCard(row)) {
        deal.refusal = localeText("collection.requireBaseCard");
    } else if (clock_->now() < row.getCraftingReleaseTime()) {
        deal.refusal = localeText("craft.notReleased.body", {row.craftingReleaseDate});
        deal.refusalTitle = localeText("craft.notReleased.title");
    }
}

bool CraftingRules::lacksBaseCard(const Card& card) const {
    return card.foil_require_base_card && GetCardInfo::isShinyFromName(card.spell_name) &&
           cards_->getQuantity(GetCardInfo::getBaseSpellName(card.spell_name)) <= 0;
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

std::optional<CraftingRules::Deal> CraftingRules::toDisenchant(const std::string& card,
                                                               const std::string& version) {
    const Subject subject = prices_->find(card, version);
    if (!subject) return std::nullopt;
    return Deal{prices_->titleOf(card, version), prices_->toScrape(subject),
                whyNotDisenchant(subject)};
}

std::string CraftingRules::whyNotDisenchant(const Subject& subject) const {
    if (subject.card->category == "starter") return localeText("craft.cannotDestroy");
    // The price of the plain card tells it for foils, too.
    if (subject.row->exclusive || subject.row->shard_sell_price <= 0) {
        return localeText("collection.noCraft.exclusive");
    }
    return subject.owned > 0 ? "" : localeText("collection.dontHave");
}

bool CraftingRules::showsDisenchant(const std::string& card, const std::string& version) {
    const Subject subject = prices_->find(card, version);
    return !server_->noSellIndividualCards || !subject || subject.row->set == "legacy" ||
           prices_->isRecentlyChanged(*subject.row);
}

}  // namespace quill

#include "server/crafting/Crafting.h"

#include <algorithm>

#include "base/JsonLists.h"
#include "economy/CardPrices.h"
#include "economy/Days.h"
#include "economy/SpecialEvent.h"
#include "rules/state/cards/GetCardInfo.h"
#include "server/belongings/Acts.h"
#include "server/content/CardTable.h"
#include "server/content/Newest.h"
#include "server/content/TableRows.h"
#include "server/currencies/Currencies.h"
#include "server/decks/Decks.h"

namespace server {

namespace {

using quill::GetCardInfo;

constexpr const char* NOT_SOLD = "starter";  // a gift stays one

struct Events {
    explicit Events(const json::object& tables)
        : all(loadRows<quill::SpecialEvent>(tables, "SpecialEvent")) {}

    const quill::SpecialEvent* at(double now) const {
        const auto found = std::ranges::find_if(
            all, [now](const auto& event) { return !event.testMode && event.isOn(now); });
        return found == all.end() ? nullptr : &*found;
    }
    std::vector<quill::SpecialEvent> all;
};

}  // namespace

Crafting::Crafting(const Host& host, Acts& acts) : host_(host) {
    const auto renew = [this](const std::string& account, auto& answer) {
        answer.quantity = host_.book.amount(account, Goods::CARD, answer.cardName);
    };
    acts.add(this, &Crafting::write, renew);
    acts.add(this, &Crafting::scrape, renew);
    acts.add(this, &Crafting::cleanUp);
}

const CardTable& Crafting::cards() const { return newest<CardTable>(host_.versions); }

std::int32_t Crafting::priceToWrite(const quill::Card& card) const {
    return quill::CardPrices::toWrite(
        card, cards().spell(card.spell_name)->category,
        newest<Events>(host_.versions).at(quill::Days::now(host_.clock)));
}

std::int32_t Crafting::priceToScrape(const quill::Card& card, std::int64_t copies) const {
    const CardLimits& limits = cards().limits();
    return quill::CardPrices::toScrape(
        card, {.copies = std::int32_t(copies), .worthOwning = limits.cardSellStackThreshold},
        limits.cardChangeBonusDays, quill::Days::now(host_.clock));
}

void Crafting::checkWritable(const std::string& account, const quill::Card& card) const {
    const auto owns = [&](const std::string& name) {
        return host_.book.amount(account, Goods::CARD, name);
    };
    if (card.exclusive || priceToWrite(card) <= 0) throw Refusal("cannotCraft");
    if (owns(card.spell_name) >= cards().limits().cardSellStackThreshold) {
        throw Refusal("haveTooMany");
    }
    const std::string base = GetCardInfo::getBaseSpellName(card.spell_name);
    const bool isOwned = owns(base) + owns(shiny(base)) > 0;
    const bool isShiny = GetCardInfo::isShinyFromName(card.spell_name);
    if (isShiny && card.foil_require_base_card && owns(base) == 0) throw Refusal("requireBaseCard");
    if (card.isHidden && !isOwned) throw Refusal("cannotCraft");
    const double now = quill::Days::now(host_.clock);
    if (now < card.getCraftingReleaseTime() || (!card.isReleased(now) && !isOwned)) {
        throw Refusal("notReleasedYet");
    }
}

wire::CardCrafted Crafting::write(const Act& act, const wire::CraftCard& wish) {
    const std::string& name = wish.cardName;
    const quill::Card* card = cards().card(name);
    if (!card) throw Refusal("cannotCraft");
    checkWritable(act.account, *card);
    const std::int32_t price = priceToWrite(*card);
    // Clients of old don't say what they have shown to their players.
    if (wish.forPrice.value_or(price) != price) throw Refusal("incorrectPrice");
    const Cause cause = act.because("craftCardCP");
    host_.currencies.pay(act.account, {price}, wish.useSilverExchange, cause);
    host_.book.change(act.account, {Goods::CARD, name}, cause);
    return {name, host_.book.amount(act.account, Goods::CARD, name)};
}

wire::CardDisenchanted Crafting::scrape(const Act& act, const wire::DisenchantCard& wish) {
    const std::string& name = wish.cardName;
    const quill::Card* card = cards().card(name);
    const std::int64_t copies = host_.book.amount(act.account, Goods::CARD, name);
    if (!card || card->exclusive || card->shard_sell_price <= 0 ||
        cards().spell(name)->category == NOT_SOLD) {
        throw Refusal("cannotDestroy");
    }
    if (copies == 0) throw Refusal("dontHave");
    const std::int32_t price = priceToScrape(*card, copies);
    if (wish.forPrice != price) throw Refusal("incorrectPrice");
    const Cause cause = act.because("disenchantCardCP");
    host_.book.change(act.account, {Goods::CARD, name, -1}, cause);
    host_.book.change(act.account, {Goods::POINTS, "", price}, cause);
    host_.decks.trim(act.account, name, copies - 1);
    return {.cardName = name, .quantity = copies - 1, .total = price};
}

wire::CardsCleanedUp Crafting::cleanUp(const Act& act, const wire::CleanupCards&) {
    const Cause cause = act.because("cleanupCardsCP");
    const std::int64_t limit = cards().limits().cardSellStackThreshold;
    std::int64_t earned = 0, count = 0;
    for (const auto& [name, copies] : host_.book.all(act.account, Goods::CARD)) {
        if (copies <= limit) continue;
        // Spare gifts go as well, for nothing.
        const quill::Card* card = cards().card(name);
        if (card) earned += (copies - limit) * priceToScrape(*card, copies);
        count += copies - limit;
        host_.book.change(act.account, {Goods::CARD, name, limit - copies}, cause);
    }
    host_.book.change(act.account, {Goods::POINTS, "", earned}, cause);
    return {.earned = earned, .cardCount = count};
}

}  // namespace server

/*
 * Reckons both prices from the card's own row alone. Writing may be scaled by an event; scraping
 * pays the unscaled writing price for a while after a change, otherwise the lower table's.
 */
#include "economy/CardPrices.h"

#include "base/Dates.h"
#include "economy/Card.h"
#include "economy/SpecialEvent.h"
#include "platform/data/Numbers.h"
#include "rules/state/cards/GetCardInfo.h"

namespace quill::CardPrices {

namespace {

constexpr double SECONDS_A_DAY = 24 * 3600;

std::int32_t usualPrice(const Card& card) {
    return GetCardInfo::isShinyFromName(card.spell_name) ? card.shard_buy_price_foil
                                                         : card.shard_buy_price;
}

}  // namespace

std::int32_t toWrite(const Card& card, std::string_view category, const SpecialEvent* event) {
    const bool isCheaper = event && event->cardSet == card.set;
    // Only cards of the event's set are scaled: 400 at a multiplier of 0.5 makes 200.
    return platform::toInt32(usualPrice(card) * (isCheaper ? event->craftMultiplier(category) : 1));
}

bool isRecentlyChanged(const Card& card, std::int32_t bonusDays, double now) {
    const double changed = readContentDate(card.changedOn);
    // A card without a date never counts. With 14 bonus days, one changed exactly 14 days ago is
    // too late.
    return changed > 0 && now - changed < bonusDays * SECONDS_A_DAY;
}

std::int32_t toScrape(const Card& card, Owned owned, std::int32_t bonusDays, double now) {
    // Owning 3 with 3 worth owning still pays the writing price; a fourth copy pays the selling
    // price.
    if (owned.copies <= owned.worthOwning && isRecentlyChanged(card, bonusDays, now)) {
        return usualPrice(card);
    }
    return GetCardInfo::isShinyFromName(card.spell_name) ? card.shard_sell_price_foil
                                                         : card.shard_sell_price;
}

}  // namespace quill::CardPrices

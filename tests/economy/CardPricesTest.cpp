#include <gtest/gtest.h>

#include "economy/Card.h"
#include "economy/CardPrices.h"
#include "economy/SpecialEvent.h"
#include "platform/data/Json.h"

namespace quill {
namespace {

constexpr double NOON = 1'717'182'000;  // 5/31/2024 12:00 GMT-0700

Card cardOf(const char* name, const char* changed = "") {
    Card card;
    card.load({{"spell_name", name},
               {"set", "strays"},
               {"changedOn", changed},
               {"shard_buy_price", 45},
               {"shard_buy_price_foil", 450},
               {"shard_sell_price", 4},
               {"shard_sell_price_foil", 40}});
    return card;
}

TEST(CardPrices, AnEventHalvesThePricesOfItsSetAlone) {
    SpecialEvent event;
    event.load({{"cardSet", "strays"}, {"craftMulti_rare", 0.5}});
    SpecialEvent other = event;
    other.cardSet = "footnotes";
    const struct {
        const char* card;
        const char* category;
        const SpecialEvent* event;
        int price;
    } rows[] = {
        {"hare", "rare", nullptr, 45},   {"hare", "rare", &event, 22},
        {"hare", "starter", &event, 45}, {"hare", "common", &event, 45},
        {"hare", "rare", &other, 45},    {"__shiny_hare", "rare", &event, 225},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(std::string(row.card) + " " + row.category);
        EXPECT_EQ(CardPrices::toWrite(cardOf(row.card), row.category, row.event), row.price);
    }
}

TEST(CardPrices, ACardThatHasJustChangedIsPaidBackAsFarAsItWasOfUse) {
    const struct {
        const char* card;
        const char* changed;
        int copies;
        int bonusDays;
        int price;
    } rows[] = {
        {"hare", "5/28/2024", 3, 7, 45},          {"hare", "5/28/2024", 4, 7, 4},
        {"hare", "5/28/2024", 3, 0, 4},           {"hare", "5/20/2024", 3, 7, 4},
        {"hare", "last spring", 3, 7, 4},         {"hare", "", 3, 7, 4},
        {"__shiny_hare", "5/28/2024", 1, 7, 450}, {"__shiny_hare", "", 1, 7, 40},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(std::string(row.card) + " " + row.changed);
        EXPECT_EQ(CardPrices::toScrape(cardOf(row.card, row.changed), {row.copies, 3},
                                       row.bonusDays, NOON),
                  row.price);
    }
}

}  // namespace
}  // namespace quill

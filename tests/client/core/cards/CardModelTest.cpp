/*
 * Checks the index of cards built from the content's tables, above all its order, and the times at
 * which a card is released and can be crafted. The second test changes the time zone of the whole
 * process and has to put it back.
 */
#include <gmock/gmock.h>

#include <cstdlib>
#include <ctime>

#include "client/core/cards/CardModel.h"
#include "tests/support/Content.h"

namespace quill {
namespace {

using testing::ElementsAre;

TEST(CardModel, ListsBaseCardsByCostAndTitle) {
    test::Client client;
    loadContent(client, R"({
        "Spell": [{"name":"b1","cost":1},{"name":"a1","cost":1},{"name":"z0"},{"name":"none","cost":1},
                  {"name":"a2","cost":1},{"name":"rare","cost":1},{"name":"wide","cost":1}],
        "Card": [{"spell_name":"lost"},{"spell_name":"none"},{"spell_name":"b1","set":"first"},
                 {"spell_name":"a1"},{"spell_name":"a2"},{"spell_name":"z0"},{"spell_name":"wide"},
                 {"spell_name":"rare"}],
        "Localization": [{"key":"spell.title.b1","text":"B"},{"key":"spell.title.a1","text":"A"},
                         {"key":"spell.title.a2","text":"A"},{"key":"spell.title.z0","text":"Z"},
                         {"key":"spell.title.rare","text":"𝔄"},{"key":"spell.title.wide","text":"Ａ"}]})");
    auto& cards = client.get<CardModel>();
    EXPECT_FALSE(cards.fastUncheckedGetList("2"));
    std::vector<std::string> names;
    cards.verifyIndex("1");
    for (const Card* card : *cards.fastUncheckedGetList("1")) names.push_back(card->spell_name);
    // z0 has no cost and counts as 0. Titles compare by UTF-16 units: 𝔄 begins with D835 and so
    // precedes Ａ, which is FF21, though its code point is higher. Equal titles come in reverse
    // table order; cards without a title or a spell end the list.
    EXPECT_THAT(names, ElementsAre("z0", "a2", "a1", "b1", "rare", "wide", "none", "lost"));

    EXPECT_EQ(cards.get("b1", "1")->setString, "first");
    EXPECT_EQ(cards.get("__shiny_a1", "1")->setString, "__special");
    // Eight rows give eight base cards, and a foil twin for each makes 16.
    EXPECT_EQ(cards.all("1").size(), 16u);
    EXPECT_EQ(cards.allBaseCardsByName("1").size(), 8u);
}

TEST(Card, IsReleasedByTheClockOfTheContentAndCraftedByThatOfTheDevice) {
    const char* zone = std::getenv("TZ");
    // Copied, because setenv may invalidate the pointer from getenv.
    const std::string before = zone ? zone : "";
    // Five hours behind UTC all year. Midnight of 2024/5/31 is 1717113600 in UTC; the content's
    // clock adds 7 hours, 25200, and the device's adds 5, 18000.
    setenv("TZ", "EST5", 1);
    tzset();
    const struct {
        const char* date;
        std::uint32_t release;
        std::uint32_t crafting;
    } rows[] = {
        {"2024/5/31", 1717138800, 1717131600},
        {"5/31/2024 18:30:00", 1717205400, 1717198200},
        {"2023/2/29", 0, 0},
        {"2024/257/1", 0, 0},
        {"soon", 0, 0},
        {"", 0, 0},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.date);
        Card card;
        card.load({{"releaseDate", row.date}, {"craftingReleaseDate", row.date}});
        EXPECT_EQ(card.getCraftingReleaseTime(), row.crafting);
        EXPECT_TRUE(card.isReleased(row.release));
        // The release second itself counts as released. A date that can't be read gives 0, and
        // such a card is out at any time, even at -1; the 1.0 keeps that from wrapping around.
        EXPECT_EQ(card.isReleased(row.release - 1.0), row.release == 0);
    }
    zone ? setenv("TZ", before.c_str(), 1) : unsetenv("TZ");
    tzset();
}

}  // namespace
}  // namespace quill

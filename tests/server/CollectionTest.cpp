/*
 * Follows a player's cards, points and decks through the requests that change them: saving,
 * creating and deleting decks, redeeming a code, scraping and writing cards. Each test sends
 * requests over the "meta" socket and then asks anew for decks, cards or points, so that the
 * answer and the stored state are both checked. Several send the same request twice, since a
 * repeated one must give the same answer without acting again.
 */
#include <fstream>

#include "server/storage/Database.h"
#include "tests/server/BelongingsTest.h"

namespace server::test {

using CollectionTest = BelongingsTest;

TEST_F(CollectionTest, ANewPlayerBeginsWithADeckOfTheirOwn) {
    const json::object data = startData();
    EXPECT_EQ(data.at("factions"), (json::array{"crusaders"}));
    const json::value& both = data.at("decksAndLevels");
    EXPECT_EQ(both.at("levels").at("playerLevel"), 1);
    ASSERT_EQ(both.at("decks").get_array().size(), 1u);
    const json::value& deck = both.at("decks").at(0);
    EXPECT_EQ(deck.at("cards").get_array().size(), 40u);
    EXPECT_EQ(deck.at("label"), "__auto");
    EXPECT_EQ(points(), 200);
    // Asks for the startup data and logs in a second time, as either could hand out the first
    // gifts again.
    startData();
    join();
    EXPECT_EQ(points(), 200) << "only once";
}

TEST_F(CollectionTest, WhoPlayedBeforeThereWasAnythingToOwnGetsWhatTheirLevelsBring) {
    ann = newPlayer();
    // The row is written through a second Database while the server is down, and before this
    // player has asked for anything.
    server.stop();
    Database(folder.path / "server.db")
        .run("INSERT INTO match_results VALUES ('long ago', ?, 0, 365)", {id()});
    server.start();
    const json::object data = startData();
    EXPECT_EQ(data.at("factions"), (json::array{"crusaders", "ninjas", "pirates", "vikings"}));
    EXPECT_EQ(data.at("decksAndLevels").at("levels").at("playerLevel"), 4);
    EXPECT_EQ(data.at("decksAndLevels").at("decks").get_array().size(), 4u);
    // The fixture's connection still belonged to the earlier player. Level 4 is three above the
    // first, each worth 60 points, so 200 becomes 380.
    join();
    EXPECT_EQ(points(), 200 + 3 * 60);
}

TEST_F(CollectionTest, ADeckHoldsWhatTheRulesAllow) {
    json::object deck = decks()[0].get_object();
    const std::string id(deck.at("_id").get_string());
    // An empty deckId stands for the player's first deck, so only the row with a guessed one aims
    // elsewhere.
    const auto save = [&](const char* label, std::vector<std::string> cards,
                          json::array teams = {"crusaders"}, std::string deckId = {}) {
        return request("saveDeck",
                       {{"label", label},
                        {"deckId", deckId.empty() ? id : deckId},
                        {"cardList", json::array(cards.begin(), cards.end())},
                        {"teams", teams}},
                       "saveDeckResult");
    };
    using Cards = std::vector<std::string>;
    // The requests are sent while this table is built, so all of them have been refused before the
    // first check. The checks below pick rows 0 and 2 by position, so new rows belong at the end.
    const struct {
        const char* name;
        json::object answer;
        const char* error;
    } rows[] = {
        {"no such deck", save("Mine", {}, {"crusaders"}, "guessed"), "invalid_deck"},
        {"odd letters", save("<b>", {}), "invalid_name"},
        {"not owned", save("Mine", {"__shiny_squire"}), "invalid_deck"},
        {"four copies", save("Mine", Cards(4, "squire")), "invalid_deck"},
        {"a negative team", save("Mine", {"squire"}, {"pirates"}), "invalid_deck"},
        {"no card", save("Mine", {"nobody"}), "invalid_deck"},
        {"no list of cards",
         request("saveDeck", {{"label", "Mine"}, {"deckId", id}, {"teams", {"crusaders"}}},
                 "saveDeckResult"),
         "invalid_deck"},
    };
    for (const auto& row : rows) EXPECT_EQ(row.answer.at("error"), row.error) << row.name;
    EXPECT_TRUE(rows[0].answer.contains("isGone"));
    EXPECT_EQ(rows[2].answer.at("missing"), (json::object{{"__shiny_squire", 0}}));
    EXPECT_EQ(decks()[0], json::value(deck)) << "nothing has changed";

    // Order and repeated cards are kept as they were sent.
    EXPECT_FALSE(save("Mine", {"squire", "archer", "squire"}).contains("error"));
    EXPECT_EQ(decks()[0].at("cards"), (json::array{"squire", "archer", "squire"}));
    EXPECT_EQ(decks()[0].at("label"), "Mine");
}

TEST_F(CollectionTest, HeroesServeOnlyTheirOwnFaction) {
    // The stream is a temporary that closes at the end of this statement, so the file is complete
    // before the code is redeemed. The code brings both the hero and the second faction; without
    // them the last refusal could come from something not owned.
    std::ofstream(folder.path / "codes.json")
        << R"([{"code": "HERO", "reward": ["cards,griffon", "factionUnlocked,pirates"]}])";
    request("redeemPromoCode", {{"code", "HERO"}}, "redeemPromoCodeResult");
    // Makes a fresh deck for the given teams each time, because a deck's teams are part of what is
    // tested.
    const auto isRefused = [&](const char* card, const json::array& teams) {
        const json::object deck = request("createDeck", {{"teams", teams}}, "createDeckResult");
        return request("saveDeck",
                       {{"label", "Mine"},
                        {"deckId", deck.at("deckId")},
                        {"cardList", {card}},
                        {"teams", teams}},
                       "saveDeckResult")
            .contains("error");
    };
    EXPECT_FALSE(isRefused("griffon", {"crusaders"}));
    EXPECT_FALSE(isRefused("squire", {"crusaders", "pirates"}));
    EXPECT_TRUE(isRefused("griffon", {"crusaders", "pirates"}));
}

TEST_F(CollectionTest, ADeviceThatWasAwayUndoesNothing) {
    const std::string id(decks()[0].at("_id").get_string());
    // The number of saves tells which state of the deck the device last knew. Squire on 0 gives 1,
    // and the same again on 0 is taken for a repeat and stays 1. Archer on 0 would overwrite what
    // the device hasn't seen and is refused, while archer on 1 gives 2.
    const auto save = [&](const char* card, int saves) {
        return request("saveDeck",
                       {{"label", "Mine"},
                        {"deckId", id},
                        {"cardList", {card}},
                        {"teams", {"crusaders"}},
                        {"saves", saves}},
                       "saveDeckResult");
    };
    EXPECT_EQ(save("squire", 0).at("saves"), 1);
    EXPECT_EQ(save("squire", 0).at("saves"), 1) << "its answer got lost";
    EXPECT_EQ(save("archer", 0).at("error"), "changed");
    EXPECT_EQ(decks()[0].at("cards"), json::array{"squire"});
    EXPECT_EQ(save("archer", 1).at("saves"), 2);
}

TEST_F(CollectionTest, AFullShelfTakesNoMoreDecks) {
    const json::object wish = {{"standardMode", true}, {"teams", {"crusaders"}}};
    std::string id;
    // Seven new decks and the one from the beginning make eight, which fills the shelf.
    for (int i = 0; i < 7; ++i) {
        id = request("createDeck", wish, "createDeckResult").at("deckId").as_string();
    }
    // The same requestId brings back the same deck. A second one would have been refused here for
    // want of a slot.
    EXPECT_EQ(repeat("createDeckResult").at("deckId"), json::value(id))
        << "said again, not asked again";
    EXPECT_EQ(request("createDeck", wish, "createDeckResult").at("error"), "no_slot");
    EXPECT_EQ(decks().size(), 8u);
    request("deleteDeck", {{"deckId", id}}, "deleteDeckResult");
    EXPECT_FALSE(request("createDeck", wish, "createDeckResult").contains("error"));
    // The shelf is full again by now, yet the answer is about the teams, so these are checked
    // before the slots.
    EXPECT_EQ(request("createDeck", {{"teams", {"pirates"}}}, "createDeckResult").at("error"),
              "invalid_teams")
        << "they haven't joined yet";
}

TEST_F(CollectionTest, ScrapingACardTakesItOutOfTheDecks) {
    const auto scrape = [&](int price) {
        return request("disenchantCardCP", {{"cardName", "bookworm"}, {"forPrice", price}},
                       "disenchantResultCP");
    };
    const auto copiesInDeck = [&] {
        // Copied, because decks() returns a temporary that is gone after this statement.
        const json::value cards = decks()[0].at("cards");
        return std::ranges::count(cards.get_array(), json::value("bookworm"));
    };
    EXPECT_EQ(scrape(5).at("error"), "incorrectPrice");
    EXPECT_EQ(scrape(4).at("quantity"), 2);
    // Has to be checked before repeat, which overwrites came. The new points follow the answer
    // unasked.
    EXPECT_EQ(came, "disenchantResultCP syncPoints");
    EXPECT_EQ(copiesInDeck(), 2);
    // Sent again, the request scrapes no second card: the quantity stays 2, and the points are 200
    // + 4 and not 208.
    EXPECT_EQ(repeat("disenchantResultCP").at("quantity"), 2);
    EXPECT_EQ(points(), 204);
    EXPECT_EQ(cards("bookworm"), 2);
}

TEST_F(CollectionTest, WritingACardCostsWhatTheServerReckons) {
    // Without forPrice in more, no expected price is sent and the server's own counts.
    const auto write = [&](const char* card, json::object more = {}) {
        more["cardName"] = card;
        return request("craftCardCP", more, "craftResultCP");
    };
    // Each row fails for a reason of its own, and together they must cost nothing. The first names
    // 20 for a card that costs 40, as the last write shows when it takes 200 points down to 160.
    const struct {
        const char* name;
        json::object answer;
        const char* error;
    } rows[] = {
        {"an old price", write("mole_miner", {{"forPrice", 20}}), "incorrectPrice"},
        {"a gift", write("squire"), "cannotCraft"},
        {"enough of them", write("bookworm"), "haveTooMany"},
        {"too dear", write("griffon"), "notEnough"},
        {"no card", write("nobody"), "cannotCraft"},
    };
    for (const auto& row : rows) EXPECT_EQ(row.answer.at("error"), row.error) << row.name;
    EXPECT_EQ(points(), 200);
    EXPECT_EQ(write("mole_miner", {{"forPrice", 40}}).at("quantity"), 1);
    EXPECT_EQ(points(), 160);
}

}  // namespace server::test

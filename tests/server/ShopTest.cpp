/*
 * Tries the shop as a player meets it: buying, opening packs, the deal of the day, promo codes and
 * the pay for a match. The helpers send one message each and hand back the reply; came then tells
 * which routes arrived and in which order, and heard holds the messages by route. Balances carry
 * over from one purchase to the next within a test, so moving or adding a purchase changes the
 * sums checked later. Tests that need other content pack a new version, restart the server and
 * join again.
 */
#include <fstream>

#include "tests/server/BelongingsTest.h"

namespace server::test {

class ShopTest : public BelongingsTest {
protected:
    json::object buy(const char* item, json::object more = {}) {
        more["itemName"] = item;
        // emplace keeps a version that the caller has given, such as "v1" for an old price, and
        // fills in "v2" only if there is none.
        more.emplace("cmsVersion", "v2");
        return request("buyStoreItem", more, "purchasingResult");
    }
    // The packs not yet seen, as lists under the name of the pack. Each entry has the id that
    // opening and confirming need.
    json::object packs() {
        return startData("getStartupPacksOnly").at("packs").at("table").get_object();
    }
    json::object open(const char* pack, const json::value& id) {
        return request("openPack", {{"itemName", pack}, {"id", id}}, "packOpenResult");
    }
    // Hides the inherited say(), so a message to another socket has to be sent with
    // ServerTest::say. Emptying heard first makes sure that nothing from an earlier message is
    // taken for an answer to this one.
    void say(json::object message) {
        heard.clear();
        ServerTest::say(*meta, message);
        came = routes();
    }
    // Adds up quantities instead of entries, so a further copy of a card that is already owned
    // counts, too.
    std::int64_t allCards() {
        std::int64_t count = 0;
        const json::object data = startData("getStartupCardsOnly");
        for (const json::value& card : data.at("cards").get_array()) {
            count += card.at("quantity").to_number<std::int64_t>();
        }
        return count;
    }
    // Works while the server runs: the tests redeem a code right after this, without a restart.
    void writeCodes(const char* codes) { std::ofstream(folder.path / "codes.json") << codes; }
};

TEST_F(ShopTest, APackShowsTheSameUntilItWasSeen) {
    EXPECT_EQ(buy("booster_pack", {{"quantity", 1}}).at("status"), "success");
    EXPECT_EQ(came, "purchasingResult showReward syncPoints userStoreTrackingResult");
    EXPECT_EQ(heard["showReward"].at("storeType"), "pack");
    // The player begins with 200 points, and this one pack costs all of them.
    EXPECT_EQ(heard["syncPoints"].at("card_points"), 0);

    const json::value id = packs().at("booster_pack").at(0).at("id");
    const std::int64_t before = allCards();
    const json::object first = open("booster_pack", id);
    EXPECT_EQ(first.at("cards").get_array().size(), 5u);
    // The five cards belong to the player from the opening on, not only once they have been seen.
    EXPECT_EQ(allCards(), before + 5);
    // The plug is pulled, and the player opens it once more.
    server.start();
    join();
    EXPECT_EQ(packs().at("booster_pack").get_array().size(), 1u);
    // The pack stays listed after the restart and shows the cards it had before. The count below
    // proves that they aren't handed out twice.
    EXPECT_EQ(open("booster_pack", id).at("cards"), first.at("cards"));
    EXPECT_EQ(allCards(), before + 5);

    // Only this confirmation takes the pack away; after it the same id is refused.
    say({{"route", "userSawPackOpened"}, {"packName", "booster_pack"}, {"packId", id}});
    EXPECT_EQ(came, "userSawPackOpenedConfirmed");
    EXPECT_TRUE(packs().empty());
    EXPECT_EQ(open("booster_pack", id).at("status"), "invalidPack");
}

TEST_F(ShopTest, TheFreeLetterComesEverySecondDay) {
    const auto open = [&] {
        return request("openPack", {{"itemName", "mini_pack"}, {"id", -99}, {"isTimedFree", true}},
                       "packOpenResult");
    };
    const json::object first = open();
    EXPECT_EQ(first.at("status"), "success");
    EXPECT_EQ(first.at("timedFreeUpdateSeconds"), 44 * 3600);
    EXPECT_EQ(open().at("cards"), first.at("cards")) << "it wasn't seen yet";
    // Names the same id as the opening. Until this message, opening again just repeats the cards;
    // from here on the waiting time counts.
    say({{"route", "userSawPackOpened"}, {"packName", "mini_pack"}, {"packId", -99}});
    EXPECT_EQ(open().at("status"), "notYet");
    // The wall clock runs in milliseconds, so the 44 hours, 158,400 seconds, are multiplied by
    // 1000.
    clock.setWallTime(clock.wallTime() + 44 * 3600 * 1000);
    EXPECT_EQ(open().at("status"), "success");
}

TEST_F(ShopTest, SellsNothingThatIsntOnSaleForThisPlayer) {
    // Bought first, so that the next attempt on the same day can be refused. It costs 60 of the
    // 200 points.
    buy("todays_letter");
    EXPECT_EQ(heard["userStoreTrackingResult"].at("currentTimedDeal"), "") << "no old one either";
    // The purchases run from top to bottom while the table is being filled; the loop afterwards
    // only compares. None of them may cost anything, which the unchanged 140 points show.
    const struct {
        const char* name;
        json::object answer;
        const char* status;
    } rows[] = {
        {"tomorrow again", buy("todays_letter"), "waitNextDay"},
        {"an old price", buy("mini_pack", {{"cmsVersion", "v1"}}), "storeOutOfDate"},
        {"no such thing", buy("a_crown"), "storeOutOfDate"},
        {"too dear", buy("goose_company"), "error"},
        {"too little silver", buy("castle_book"), "error"},
        {"even with all the silver", buy("goose_company", {{"useSilverExchange", true}}), "error"},
        {"less than nothing", buy("mini_pack", {{"quantity", -5}}), "error"},
        {"a part", buy("mini_pack", {{"quantity", 0.5}}), "error"},
        {"a heap", buy("mini_pack", {{"quantity", 1e18}}), "error"},
        {"another time", buy("winter_ink"), "invalidDate"},
        {"another deal", buy("deal_gilded"), "invalidDate"},
        {"between two deals", buy("__timed_deal"), "invalidDate"},
        {"not for sale here", buy("daily_deal"), "invalidDate"},
    };
    for (const auto& row : rows) EXPECT_EQ(row.answer.at("status"), row.status) << row.name;
    EXPECT_EQ(points(), 140);
    EXPECT_EQ(buy("gilded_pack", {{"useSilverExchange", true}}).at("status"), "error");
    // The pack costs 200 and only 140 points are left. The missing 60 are paid with 6 silver, ten
    // points for each, and the points go down to zero.
    EXPECT_EQ(buy("booster_pack", {{"useSilverExchange", true}}).at("totalHcSpent"), 6);
    EXPECT_EQ(points(), 0);
}

TEST_F(ShopTest, KeepsToTheLimitsThatItShows) {
    // One item may be bought once, one needs a higher rank and one another rank, so each kind of
    // limit has its own case.
    for (json::value& item : content["Store"].get_array()) {
        if (item.at("name") == "deckSlot") item.get_object()["quantityPerUser"] = 1;
        if (item.at("name") == "mini_pack") item.get_object()["minBadgeLevel"] = 3;
        if (item.at("name") == "booster_pack") item.get_object()["exactBadgeLevel"] = 2;
    }
    server.packVersion("v3", platform::writeJson(content));
    server.start();
    join();
    // Enough points and silver that a refusal below comes from a limit and not from an empty
    // purse.
    writeCodes(R"([{"code": "rich", "reward": ["cardPoints,2000", "silverAward,2000"]}])");
    request("redeemPromoCode", {{"code", "Rich"}}, "redeemPromoCodeResult");
    const auto status = [&](const char* item) {
        // Names v3 because buy() would otherwise ask with v2, which is no longer the latest
        // version here.
        return buy(item, {{"cmsVersion", "v3"}}).at("status");
    };
    EXPECT_EQ(status("deckSlot"), "success");
    EXPECT_EQ(status("deckSlot"), "haveTooMany");
    EXPECT_EQ(status("mini_pack"), "invalidDate") << "for higher ranks";
    EXPECT_EQ(status("booster_pack"), "invalidDate") << "for another rank";
}

TEST_F(ShopTest, AWholeDeckIsReadyToPlay) {
    writeCodes(R"([{"code": "rich", "reward": ["cardPoints,4000"]}])");
    request("redeemPromoCode", {{"code", "Rich"}}, "redeemPromoCodeResult");
    EXPECT_EQ(buy("goose_company").at("status"), "success");
    // The deck at 0 is the one that the player already had.
    const json::value deck = decks().at(1);
    EXPECT_EQ(deck.at("label"), "The Goose Company");
    EXPECT_EQ(deck.at("teams").get_array().size(), 2u);
    EXPECT_EQ(deck.at("cards").get_array().size(), 40u);
    EXPECT_EQ(buy("goose_company").at("status"), "haveTooMany");
    EXPECT_EQ(buy("deckSlot").at("status"), "success");
    EXPECT_EQ(heard["userStoreTrackingResult"].at("deckSlots"), 9);

    // Also serves to fill up the places for decks: the loop below creates decks until the server
    // answers with an error.
    const auto isCreated = [this] {
        const json::object wish = {{"standardMode", true}, {"teams", {"crusaders"}}};
        return !request("createDeck", wish, "createDeckResult").contains("error");
    };
    while (isCreated()) continue;
    // All places are taken, yet the bought deck is accepted. Then one place is added, and a new
    // deck fits into it, which would fail if the bought deck had used it up.
    EXPECT_EQ(buy("quiet_crew").at("status"), "success");
    EXPECT_EQ(buy("deckSlot").at("status"), "success");
    EXPECT_TRUE(isCreated()) << "a deck that is bought takes nobody's place";
}

TEST_F(ShopTest, TheCardOfTheDayCostsWhatItCostsToday) {
    // Kept as a copy, because the request below brings a message of the same route that would
    // replace it.
    const json::object told = heard["getDailyDealResult"];
    const json::value deal =
        request("getDailyDeal", {}, "getDailyDealResult").at("deals").get_array().at(0);
    const auto buyIt = [&](int price, int quantity) {
        return request("buyDailyDeal",
                       {{"cardName", deal.at("card")}, {"price", price}, {"quantity", quantity}},
                       "buyDailyDealResult");
    };
    // The clock of the fixture starts on a Tuesday in UTC. Another start time may mean another
    // price and change the sums below.
    EXPECT_EQ(deal.at("price"), 110) << "a Tuesday";
    EXPECT_EQ(told.at("deals").at(0), deal) << "also to whoever slept over the change";
    // A price that differs from today's is refused, and the current deal is sent ahead of the
    // refusal.
    EXPECT_EQ(buyIt(1, 1).at("error"), "outOfDate");
    EXPECT_EQ(came, "getDailyDealResult buyDailyDealResult");
    // Four would cost 440 and be too dear as well, so this answer shows that the number of copies
    // is checked before the money.
    EXPECT_EQ(buyIt(110, 4).at("error"), "haveTooMany");
    // Two cost 220, more than the 200 points; one leaves 90.
    EXPECT_EQ(buyIt(110, 2).at("error"), "notEnough");
    EXPECT_FALSE(buyIt(110, 1).contains("error"));
    EXPECT_EQ(came, "buyDailyDealResult showReward syncPoints");
    EXPECT_EQ(heard["showReward"].at("updates").at(std::string(deal.at("card").get_string())), 1);
    EXPECT_EQ(points(), 90);
}

TEST_F(ShopTest, CodesCountOnceAndFollowTheirFile) {
    const auto redeem = [&](const char* code) {
        return request("redeemPromoCode", {{"code", code}, {"steamId", nullptr}},
                       "redeemPromoCodeResult");
    };
    EXPECT_EQ(redeem("HARE").at("error"), "invalid") << "there is no file";
    writeCodes(R"([{"code": "HARE", "reward": ["cardPoints,500", "shards,100", "silverAward,20",
        "cards,hedgehog", "pack,booster_pack", "castleEarned,candle", "factionUnlocked,pirates"]},
        {"code": "TYPO", "reward": ["cards,hedgehgo"]}])");
    // Blanks around the code and small letters don't matter, and the answer gives the code as the
    // file spells it. The refusal before the file existed hasn't used it up.
    EXPECT_EQ(redeem(" hare ").at("code"), "HARE");
    // Points, shards and silver each bring a syncPoints with a showReward. Cards, pack and castle
    // bring a showReward alone, and the faction is announced by its own message.
    EXPECT_EQ(came,
              "redeemPromoCodeResult syncPoints showReward syncPoints showReward syncPoints "
              "showReward showReward showReward showReward factionUnlocked");
    EXPECT_EQ(points(), 700);
    EXPECT_EQ(cards("hedgehog"), 4);
    EXPECT_EQ(decks().size(), 2u);
    EXPECT_EQ(redeem("HARE").at("error"), "alreadyUsed");
    // The reward names a card that doesn't exist, so the whole code is refused.
    EXPECT_EQ(redeem("TYPO").at("error"), "invalid");
    // Wrong codes add up. After these eight the next one isn't even called invalid; the player has
    // to wait.
    for (int i = 0; i < 8; ++i) redeem("AAAA");
    EXPECT_EQ(redeem("AAAB").at("error"), "wait");
}

TEST_F(ShopTest, AMatchPaysWhenItEnds) {
    // With both thresholds at zero, a match that is given up at once still counts and pays.
    content["Economy"].at(0).as_object()["turnsToCount"] = 0;
    content["Economy"].at(0).as_object()["secondsToCount"] = 0;
    server.packVersion("v3", platform::writeJson(content));
    server.start();
    join();
    const json::object ben = newPlayer();
    std::unique_ptr<Socket> games[] = {connect(server.ports.game), connect(server.ports.game)};
    logIn(*games[0], ann);
    logIn(*games[1], ben);
    const json::value own = decks().at(0).at("_id");
    ServerTest::say(*games[0], {{"route", "enterQueue"}, {"deck", own}});
    ServerTest::say(*games[1], {{"route", "enterQueue"}, {"deck", "margin_guard"}});
    // Skips other messages until the call to the match. next() gives null when nothing is left,
    // which ends the loop, and the check after it catches that.
    json::value call = games[1]->next();
    while (call.is_object() && call.at("route") != "matchmakingMessage") call = games[1]->next();
    ASSERT_TRUE(call.is_object());
    for (auto& game : games) {
        ServerTest::say(*game,
                        {{"route", "v2EnteredMatchRequest"}, {"matchId", call.at("matchId")}});
    }
    heard.clear();
    // Ben gives up with the first action of the match, so Ann wins.
    ServerTest::say(
        *games[1],
        {{"route", "v2DoAction"}, {"type", "surrender"}, {"ordinal", 0}, {"turnCount", 0}});
    // Reads what has come on Ann's other connection and fills heard; the pay arrives there and not
    // on the game socket.
    routes();
    EXPECT_EQ(heard["endOfGameCP"].at("amount"), 16);
    // From 200 to 276 are 76 points, so the 16 for the match are only a part of what she has
    // gained.
    EXPECT_EQ(heard["endOfGameCP"].at("total"), 276);
    EXPECT_EQ(heard["factionUnlocked"].at("factionName"), "pirates") << "the second level";
    EXPECT_EQ(points(), 276);
    ServerTest::say(*games[0], {{"route", "redeemCompleteMatch"}, {"matchId", call.at("matchId")}});
    json::value result = games[0]->next();
    while (result.is_object() && result.at("route") != "redeemMatchResult") {
        result = games[0]->next();
    }
    ASSERT_TRUE(result.is_object());
    EXPECT_EQ(result.at("expData").at("amount"), 100);
    EXPECT_EQ(result.at("expData").at("endLevel"), 2);
    // Redeeming the match reports experience and level but adds no points, since the pay was
    // already booked at its end.
    EXPECT_EQ(points(), 276);
}

}  // namespace server::test

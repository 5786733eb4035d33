#include <algorithm>
#include <array>
#include <fstream>

#include "base/JsonLists.h"
#include "server/storage/Database.h"
#include "tests/server/BelongingsTest.h"

namespace server::test {

using quill::readTexts;

class DraftsTest : public BelongingsTest {
protected:
    DraftsTest() {
        for (const char* limit : {"tournamentModeLevel", "secondsToCount"}) economy()[limit] = 0;
    }
    json::object& economy() { return content["Economy"].at(0).as_object(); }

    /// A tournament of the kind for some days, and then another one.
    void hold(const char* mode, const char* next = "one_page") {
        content["TournamentEvent"] = json::array{event("first", "2000/1/1", "2023/11/20", mode),
                                                 event("second", "2023/11/20", "2028/1/1", next)};
        version = "v" + std::to_string(10 + ++versions);
        server.packVersion(version, platform::writeJson(content));
        server.start();
        join();
    }
    static json::object event(const char* name, const char* from, const char* to,
                              const char* mode) {
        return {{"name", name},
                {"starts", from},
                {"ends", to},
                {"tournamentMode", mode},
                {"gamesNeededForReward", 1},
                {"packReward", "tourney_pack"}};
    }
    void goToNextEvent() { clock.setWallTime(clock.wallTime() + 10LL * 24 * 3600 * 1000); }

    json::object status() { return request("getDraftStatus", {}, "getDraftStatusResult"); }
    json::object enter(const char* currency) {
        return request("startDraft",
                       {{"currency", currency}, {"mode", "realtime2"}, {"version", version}},
                       "startDraftResult");
    }
    /// Takes the first of all that is offered, and says how many choices that were.
    std::string build(json::object now) {
        int teams = 0, cards = 0;
        for (;;) {
            if (now.contains("draft_factionPick")) {
                now = request("draftPickFaction", {{"team", now["draft_factionPick"].at(0)}},
                              "draftPickFactionResult");
                ++teams;
            } else if (now.contains("draft_cardPick")) {
                const json::value offer = now["draft_cardPick"];
                EXPECT_EQ(offer.at("cards").get_array().size(), 3u);
                now = request("draftPickCard", {{"card", offer.at("cards").at(0)}},
                              "draftPickCardResult");
                ++cards;
            } else {
                return std::to_string(teams) + " factions, " + std::to_string(cards) + " cards";
            }
        }
    }

    std::string version;  // of the content that the client shows
    int versions = 0;
};

TEST_F(DraftsTest, BuildsADeckFromOffersAndKeepsItsPlace) {
    hold("draft");
    const json::object first = enter("cardPoints");
    EXPECT_EQ(first.at("version"), json::value(version));
    EXPECT_EQ(points(), 0);
    EXPECT_EQ(enter("cardPoints").at("draft_factionPick"), first.at("draft_factionPick"))
        << "on another device";
    server.start();
    join();
    const json::object again = status();
    EXPECT_EQ(again.at("draft_factionPick"), first.at("draft_factionPick"));
    EXPECT_EQ(request("draftPickFaction", {{"team", "snails"}}, "draftPickFactionResult")
                  .at("draft_factionPick"),
              first.at("draft_factionPick"));

    EXPECT_EQ(build(again), "3 factions, 18 cards");
    const json::object whole = status();
    const json::value& run = whole.at("groups").at(0);
    EXPECT_EQ(run.at("teams").get_array().size(), 3u);
    EXPECT_EQ(run.at("maxLosses"), 3);
    EXPECT_EQ(run.at("maxWins"), 7);
    const auto deck = readTexts(run.at("deckList"));
    EXPECT_EQ(deck.size(), 30u);
    for (const std::string& card : deck) EXPECT_LE(std::ranges::count(deck, card), 3) << card;
}

TEST_F(DraftsTest, CostsWhatTheKindOfTournamentSays) {
    const struct {
        const char* mode;
        const char* currency;
        bool isLate;
        const char* error;
    } rows[] = {
        {"draft", "free", false, "notEnough"},
        {"draft", "bitPoints", false, "incorrectPrice"},
        {"draft", "cardPoints", true, "outOfDate"},
        {"one_page", "free", false, "incorrectPrice"},
        {"own_deck", "bitPoints", false, "notEnough"},
        {"own_deck", "cardPoints", false, "incorrectPrice"},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(std::string(row.mode) + " " + row.currency);
        hold(row.mode);
        if (row.isLate) version = "v2";
        EXPECT_EQ(enter(row.currency).at("error"), row.error);
        EXPECT_EQ(points(), 200);
    }
}

TEST_F(DraftsTest, OpensWithALevel) {
    economy()["tournamentModeLevel"] = 2;
    hold("draft");
    EXPECT_EQ(enter("cardPoints").at("error"), "locked");
    server.database().run("UPDATE belongings SET amount = 2 WHERE kind = 'level'");
    EXPECT_FALSE(enter("cardPoints").contains("error"));
}

TEST_F(DraftsTest, PaysBackWhatItsEndOvertakes) {
    hold("draft");
    const json::object offer = enter("cardPoints");
    EXPECT_EQ(points(), 0);
    goToNextEvent();
    const json::value team = offer.at("draft_factionPick").at(0);
    EXPECT_EQ(request("draftPickFaction", {{"team", team}}, "draftPickFactionResult").at("error"),
              "event_invalid_paid");
    EXPECT_EQ(repeat("draftPickFactionResult").at("error"), "event_invalid_paid");
    EXPECT_EQ(points(), 200);
    EXPECT_EQ(build(enter("cardPoints")), "1 factions, 12 cards");
}

TEST_F(DraftsTest, TakesADeckOfOnesOwn) {
    std::ofstream(folder.path / "codes.json")
        << R"([{"code": "RICH", "reward": ["cardPoints,2000", "silverAward,50"]}])";
    hold("own_deck");
    request("redeemPromoCode", {{"code", "RICH"}}, "redeemPromoCodeResult");
    request("buyStoreItem", {{"itemName", "goose_company"}, {"cmsVersion", version}},
            "purchasingResult");
    EXPECT_EQ(enter("bitPoints").at("waitingForConstructedDeck"), true);
    const auto bring = [&](const json::value& id) {
        return request("tournamentPickDeck", {{"deckId", id}}, "tournamentPickDeckResult");
    };
    EXPECT_EQ(bring("margin_guard").at("error"), "invalid_deck") << "everybody has that one";
    const json::value run = bring(decks().at(1).at("_id")).at("groups").at(0);
    EXPECT_EQ(run.at("deckList").get_array().size(), 40u);
    EXPECT_EQ(run.at("maxLosses"), 2);
    EXPECT_EQ(run.at("maxWins"), 5);
}

TEST_F(DraftsTest, WhoeverLeavesGetsThePrizeOnce) {
    const struct {
        const char* name;
        bool isLate;
        const char* route;
        int points;
    } rows[] = {
        {"somebody withdraws", false, "forfeitDraft", 30},
        {"the tournament ends before the first match", true, "completeDraft", 200},
    };
    hold("draft");
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        ann = newPlayer();
        join();
        build(enter("cardPoints"));
        const json::value id = status().at("groups").at(0).at("id");
        const auto leave = [&](const char* route) {
            return request(route, {{"groupId", id}}, "completeDraftResult");
        };
        EXPECT_EQ(leave("completeDraft").at("status"), "error") << "it could still be won";
        if (row.isLate) goToNextEvent();
        EXPECT_EQ(status().at("groups").at(0).at("maxLosses"), row.isLate ? 0 : 3);
        const json::object prize = leave(row.route);
        EXPECT_EQ(prize.at("alreadyDone"), false);
        EXPECT_EQ(prize.contains("paidBack"), row.isLate);
        EXPECT_EQ(leave("completeDraft").at("alreadyDone"), true);
        EXPECT_EQ(points(), row.points);
        EXPECT_TRUE(status().at("groups").get_array().empty());
    }
}

TEST_F(DraftsTest, EverybodyHearsWhenTheNextOneBegins) {
    constexpr const char* SOON = "2023/11/14 15:20:00";
    content["TournamentEvent"] = json::array{event("first", "2000/1/1", SOON, "draft"),
                                             event("second", SOON, "2023/11/20", "one_page"),
                                             event("third", "2023/11/20", "2028/1/1", "draft")};
    server.packVersion("v3", platform::writeJson(content));
    server.start();
    join();
    advance(600);
    routes();
    EXPECT_EQ(heard["tournamentEventsUpdate"]["tournamentMode"], "one_page");
    status();  // or the silent client is cut off
    // The machine sleeps for some days, and its timers with it.
    goToNextEvent();
    advance(600);
    routes();
    EXPECT_EQ(heard["tournamentEventsUpdate"]["tournamentMode"], "draft");
}

TEST_F(DraftsTest, RunsMeetEachOtherAndAWinBringsTheEventsPresentHoweverLate) {
    hold("draft");
    std::vector<std::unique_ptr<Socket>> games;
    const auto prepare = [&] {
        build(enter("cardPoints"));
        games.push_back(connect(server.ports.game));
        logIn(*games.back(), ann);
    };
    prepare();
    ann = newPlayer();
    join();
    prepare();
    for (auto& game : games) {
        say(*game, {{"route", "enterQueue"}, {"deck", "__sealed_live"}, {"isSealed", true}});
    }
    const json::value match = hear(*games[0], "matchmakingMessage").at("matchId");
    EXPECT_EQ(hear(*games[1], "matchmakingMessage").at("matchId"), match);
    EXPECT_EQ(status().at("groups").at(0).at("activeMatches"), json::value(json::array{match}));
    for (auto& game : games) say(*game, {{"route", "v2EnteredMatchRequest"}, {"matchId", match}});
    heard.clear();
    goToNextEvent();
    say(*games[0],
        {{"route", "v2DoAction"}, {"type", "surrender"}, {"ordinal", 0}, {"turnCount", 0}});
    routes();
    EXPECT_EQ(heard["draftResults"].at("gameResults"), json::value(json::array{true}));
    EXPECT_EQ(heard["draftEventWinsUpdate"].at("wins"), 0) << "the next one has begun";
    EXPECT_EQ(heard["showReward"].at("packName"), "tourney_pack");
    const json::object now = status();
    EXPECT_TRUE(now.at("groups").at(0).at("activeMatches").get_array().empty());
}

// Friends could give up one after the other, and the last one would have every card.
TEST_F(DraftsTest, OnlyMatchesAgainstEverNewOpponentsWhoPlayCount) {
    economy()["secondsToCount"] = 60;
    hold("draft");
    std::vector<std::unique_ptr<Socket>> games;
    for (int i = 0; i < 2; ++i) {
        if (i > 0) ann = newPlayer();
        join();
        build(enter("cardPoints"));
        games.push_back(connect(server.ports.game));
        logIn(*games.back(), ann);
    }
    const auto queue = [&] {
        advance(5);
        for (auto& game : games) {
            game->routes();
            say(*game, {{"route", "enterQueue"}, {"deck", "__sealed_live"}, {"isSealed", true}});
        }
        std::array<json::value, 2> matches;
        for (int i : {0, 1}) matches[i] = hear(*games[i], "matchmakingMessage").at("matchId");
        return matches;
    };
    const auto giveUp = [&](int loser, const json::value& match) {
        for (auto& game : games) {
            say(*game, {{"route", "v2EnteredMatchRequest"}, {"matchId", match}});
        }
        heard.clear();
        say(*games[loser],
            {{"route", "v2DoAction"}, {"type", "surrender"}, {"ordinal", 0}, {"turnCount", 0}});
        routes();
        return heard["draftResults"];
    };
    const auto first = queue();
    EXPECT_EQ(first[0], first[1]);
    const json::object result = giveUp(0, first[0]);
    EXPECT_EQ(result.at("isUncounted"), true);
    EXPECT_EQ(result.at("gameResults"), json::value(json::array()));
    const auto second = queue();
    EXPECT_NE(second[0], second[1]) << "each plays against the computer";
    EXPECT_EQ(giveUp(1, second[1]).at("gameResults"), json::value(json::array{false}))
        << "who gives up has lost all the same";
}

}  // namespace server::test

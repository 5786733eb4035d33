/*
 * Covers the player's own rank, the changes a match makes to it, the table of ranks and the ranks
 * of other players. The own rank is asked for over the simulated "meta" socket and shared by all
 * waiting callers, while other players' ranks come over HTTP from ApiServer and are kept for a
 * while. A ranked result can reach the client by a socket push or by two match events; however
 * often it comes, it must open one window and leave the same figures. RanksModel is a plain lookup
 * in loaded content.
 */
#include <gtest/gtest.h>

#include "client/controller/StateController.h"
#include "client/controller/StateMap.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/core/match/MatchResultEvent.h"
#include "client/core/ranks/OtherUserRankModel.h"
#include "client/core/ranks/RanksModel.h"
#include "client/core/ranks/UserRankModel.h"
#include "client/core/rewards/RewardEvent.h"
#include "client/framework/http/UrlRequestBuilder.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/sockets/SocketService.h"
#include "tests/support/ApiServer.h"
#include "tests/support/Content.h"
#include "tests/support/SocketServer.h"

namespace quill {
class RankedResultsReceiver;
}  // namespace quill

namespace quill {
namespace {

struct RankIncreasePopup : test::PlainView {};
struct AnyScreen : test::PlainView {
    void postConstruct() { load(); }
};

}  // namespace

INJECTABLE(RankIncreasePopup)
INJECTABLE(AnyScreen)

namespace {

class RanksTest : public testing::Test {
protected:
    // The address for HTTP requests is set first, then the login, the views and the socket, and
    // the services start last. Once the server has accepted the login, heard() drops everything
    // sent so far, so each test sees just its own requests.
    RanksTest() {
        client.get<UrlRequestBuilder>().configure(test::ApiServer::ADDRESS);
        client.openStorage();
        client.get<Auth>().saveId("ann");
        client.get<WindowController>().add<RankIncreasePopup>();
        client.get<StateMap>().add<AnyScreen>(States::START_SCREEN);
        client.get<StateController>().goToState(States::START_SCREEN);
        client.get<SocketService>().addServer("meta", "127.0.0.1", {80});
        client.get<SocketService>().startConnection("meta");
        client.start<UserRankLoader>();
        client.start<RankedResultsReceiver>();
        client.advance(1);
        say({{"route", "authenticated"}});
        server.heard();
    }
    // advance(0) makes the client handle the message before the call returns.
    void say(const json::object& message) {
        server.say(message);
        client.advance(0);
    }
    std::string heard() {
        client.advance(0);
        return server.heard();
    }

    // The client comes first because the server uses its network and the model is taken from it.
    test::Client client;
    test::SocketServer server{client.network, 80};
    UserRankModel& rank = client.get<UserRankModel>();
};

TEST_F(RanksTest, AllWhoAskForTheOwnRankShareOneQuestion) {
    std::string told;
    client.get<UserRankLoader>().load([&] { told += "first "; });
    // Joins the question that is already under way. One answer then calls both callers back, in
    // the order in which they asked.
    client.get<UserRankLoader>().load([&] { told += "second "; });
    EXPECT_EQ(heard(), "getUserRankData ");
    say({{"route", "userRankData"}, {"rank_live", 7}, {"highestBadgeLevel_live", 9}});
    EXPECT_EQ(told, "first second ");
    EXPECT_EQ(rank.getRank(), 7);
    // With the rank known, the callback runs within the call and no request follows.
    client.get<UserRankLoader>().load([&] { told += "third "; });
    EXPECT_EQ(told, "first second third ");
    EXPECT_EQ(heard(), "");
    // Another user must not inherit the figures: the highest level falls back to 0, and the rank
    // has to be loaded again.
    client.send(UserEvent::CHANGED);
    EXPECT_EQ(rank.getHighestBadgeLevel(), 0);
    EXPECT_FALSE(rank.isLoaded());
}

TEST_F(RanksTest, AMatchMovesRankPointsAndDeck) {
    // The test keeps this pointer while the model holds the same deck, so new rank and stars can
    // be read here directly.
    auto deck = std::make_shared<UserDeck>();
    deck->id = "mine";
    client.get<UserDecksModel>().setData({deck});
    int windows = 0;
    std::string seen;
    client.listen(RewardEvent::SHOWN, [&](const Received& news) { seen += news.text("_key"); });
    client.listen(WindowEvent::WAS_SHOWN, [&] { ++windows; });
    const json::object ranked = {
        {"type", "live"},  {"newBadgeLevel", 7}, {"newHighestBadgeLevel", 9},
        {"matchId", "m1"}, {"deckId", "mine"},   {"deckStars", 12},
        {"deckRank", 3},   {"scoreUpdate", 640}};
    // The push is the same result with a route added. The unchanged object is read into the typed
    // form that the two events carry.
    json::object pushed = ranked;
    pushed["route"] = "rankedResults";
    say(pushed);
    const auto result = wire::read<wire::RankedResults>(ranked);
    client.send(MatchResultEvent::REDEEMED, {.rankedData = result});
    client.send(MatchResultEvent::RANKED_DATA, result);
    EXPECT_EQ(rank.getRank(), 7);
    EXPECT_EQ(rank.getHighestBadgeLevel(), 9);
    EXPECT_EQ(rank.getPoints(), 640);
    EXPECT_EQ(deck->rank, 3);
    EXPECT_EQ(deck->stars, 12);
    EXPECT_EQ(windows, 1);  // it was told twice
    // A repeat with a key opens no window, yet SHOWN passes the key on, so the server can still
    // learn that the result was seen.
    pushed["_key"] = "k";
    say(pushed);
    EXPECT_EQ(windows, 1);
    EXPECT_EQ(seen, "k") << "the server hadn't heard that it was seen";
    // Only the "live" results in this test move the points: the draft result with its score of 1
    // leaves them at 640.
    client.send(MatchResultEvent::REDEEMED,
                {.rankedData = wire::RankedResults{.type = "draft", .scoreUpdate = 1}});
    EXPECT_EQ(rank.getPoints(), 640);
}

TEST_F(RanksTest, TheLadderKnowsItsCard) {
    // "name" is the number of the rank. The goose is the second reward of rank 12, so every reward
    // in the list has to be searched, not just the first. An unknown rank gives null and an
    // unknown card gives 0.
    test::loadContent(client, R"({"Ranks": [{"name": 1, "badge_level": 1, "reward": ["shards,5"]},
        {"name": 12, "badge_level": 2, "reward": ["shards,5", "cards,goose"]}]})",
                      "v1");
    auto& ranks = client.get<RanksModel>();
    EXPECT_EQ(ranks.getRank(12, "v1")->badge_level, 2);
    EXPECT_EQ(ranks.getRank(13, "v1"), nullptr);
    EXPECT_EQ(ranks.getRankForCard("goose", "v1"), 12);
    EXPECT_EQ(ranks.getRankForCard("duck", "v1"), 0);
    EXPECT_EQ(ranks.findKeyReward("v1")->card, "goose");
}

TEST_F(RanksTest, OthersAreAskedForAgainAfterFiveMinutes) {
    test::ApiServer api(client.network);
    auto& others = client.get<OtherUserRankModel>();
    // The waits add up. Bob is loaded at 0 s and still fresh at 200 and 299 s, but no longer at
    // 300.5 s. Eve, loaded at 200 s, is then about 100 s old, so Bob alone is asked for.
    const struct {
        std::vector<std::string> ids;
        double wait;
        const char* missing;  // the one that is asked for
    } rows[] = {{{"bob"}, 0, "bob"},
                {{"bob", "eve"}, 200, "eve"},
                {{"bob", "eve"}, 99, nullptr},
                {{"bob", "eve"}, 1.5, "bob"}};
    for (const auto& row : rows) {
        client.advance(row.wait);
        if (row.missing) {
            api.answer("getMultipleRanks",
                       json::array{{{"id", row.missing}, {"rank", 4}, {"score", 310}}});
        }
        bool isKnown = false;
        // Cleared so that a row without a request finds no "userIds" left over from the row
        // before.
        api.lastVars.clear();
        others.load(row.ids, [&](bool success) { isKnown = success; });
        // Small steps give the request and its answer time to pass. They add 0.05 s a row, too
        // little to shift a row across the five minutes.
        for (int i = 0; i < 5; ++i) client.advance(0.01);
        EXPECT_TRUE(isKnown);
        const json::value& asked = platform::member(api.lastVars, "userIds");
        EXPECT_EQ(asked, row.missing ? json::value(json::array{row.missing}) : json::value());
    }
    EXPECT_EQ(others.getLoadedRank("bob"), 4);
    EXPECT_EQ(others.getLoadedScore("nobody"), 0);
}

}  // namespace
}  // namespace quill

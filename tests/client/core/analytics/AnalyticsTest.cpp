#include <gtest/gtest.h>

#include "client/core/account/User.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/analytics/IsPayingUserModel.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/core/factions/UserFactionsModel.h"
#include "client/core/friends/UserFriendsModel.h"
#include "client/framework/app/SessionEvent.h"
#include "client/framework/config/BuildSettings.h"
#include "client/framework/sockets/SocketService.h"
#include "rules/play/tutorial/NuxModel.h"
#include "tests/support/ApiServer.h"
#include "tests/support/Client.h"
#include "wire/messages/Account.h"
#include "wire/messages/Session.h"

namespace quill {
class SessionTracker;
class TellPlayerFacts;
}  // namespace quill

namespace quill {
namespace {

// A client that reports to a service, and says what that has heard.
struct Reporting : test::Client {
    Reporting() {
        api.answer("events", 1);
        auto& settings = get<BuildSettings>();
        settings.analyticsAddress = std::string(test::ApiServer::ADDRESS) + "events";
        settings.analyticsKey = "key";
        settings.analyticsExcludedUsers = {"ann"};
    }
    AnalyticsController& controller() { return get<AnalyticsController>(); }
    json::object event() {
        return platform::parseJson(std::string(api.lastVars["event"].get_string()))->get_object();
    }
    int heardAfter(double seconds) {
        advance(seconds);
        const std::string names = api.heard();
        return static_cast<int>(std::ranges::count(names, ' '));
    }
    // Plays the tutorial's first match, so that nothing counts as a new installation.
    void playBefore() {
        openStorage();
        get<ILocalStorage>().setData(NuxModel::REPO, NuxModel::FIRST_MATCH, true);
    }

    test::ApiServer api{network};
};

struct Analytics : testing::Test, Reporting {};

TEST_F(Analytics, SendsEachEventWithWhatIsKnownOfThePlayer) {
    playBefore();
    get<User>().setup({.id = "7", .name = "Bea", .dateCreated = 1.7e9 - 6 * 86'400});
    get<UserDecksModel>().add(std::make_shared<UserDeck>());
    get<UserFactionsModel>().load({"ninjas", "vikings"});
    get<UserFriendsModel>().loadFriendData({{._id = "8"}});
    start<TellPlayerFacts>();
    controller().trackCrafting("wolf", 40);
    EXPECT_EQ(heardAfter(0), 1);
    EXPECT_EQ(api.lastVars["api_key"], "key");
    const json::object sent = event();
    EXPECT_EQ(sent.at("event_type"), "Craft_Card");
    EXPECT_EQ(sent.at("event_properties"), (json::object{{"cardName", "wolf"}, {"price", 40}}));
    EXPECT_EQ(sent.at("user_id").get_string().size(), 32u);
    EXPECT_EQ(sent.at("user_properties"), (json::object{{"attributionCode", nullptr},
                                                        {"deckCount", 1},
                                                        {"friendCount", 1},
                                                        {"isPaying", false},
                                                        {"scenariosComplete", 0},
                                                        {"hasFreeDraft", false},
                                                        {"draftMaxWins", 0},
                                                        {"userRank", 0},
                                                        {"factionsUnlocked", 2},
                                                        {"daysCategory", "5 days"},
                                                        {"daysOld", 6},
                                                        {"nuxServerVersion", 1}}));
}

TEST_F(Analytics, TellWhatPayingPlayersSpend) {
    playBefore();
    const auto heardOfSpending = [this] {
        controller().trackBPSpend("cp", "", "", "", 5, false);
        return heardAfter(0);
    };
    EXPECT_EQ(heardOfSpending(), 0);
    bool isTold = false;
    listen(IsPayingUserModel::UPDATED, [&] { isTold = true; });
    get<SocketService>().deliver(ServerName::META_GAME_SERVER, wire::IsPaying::ROUTE,
                                 std::make_shared<json::object>(json::object{{"isPaying", true}}));
    EXPECT_TRUE(isTold);
    EXPECT_EQ(heardOfSpending(), 1);
}

TEST_F(Analytics, AreSilentWhereTheyAreNotWanted) {
    const struct {
        const char* name;
        std::function<void(Reporting&)> prepare;
    } rows[] = {
        {"no address", [](Reporting& c) { c.get<BuildSettings>().analyticsAddress = ""; }},
        {"beta build", [](Reporting& c) { c.get<Config>().beta = true; }},
        {"excluded user", [](Reporting& c) { c.get<User>().setName("Ann"); }},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        Reporting client;
        client.openStorage();
        row.prepare(client);
        client.controller().track("News_Opened");
        client.stage.setActive(false);
        client.stage.setActive(true);
        EXPECT_EQ(client.heardAfter(10), 0);
    }
}

TEST_F(Analytics, WaitForTheStoreThatKnowsWhoIsAsking) {
    controller().track("News_Opened");
    EXPECT_EQ(heardAfter(0), 0);
    openStorage();
    EXPECT_EQ(heardAfter(0), 2);  // and the new installation
}

TEST_F(Analytics, TryAgainWithTheSameEvent) {
    playBefore();
    network.plugIn(false);
    controller().track("News_Opened");
    advance(0);
    advance(1.9);
    network.plugIn(true);
    EXPECT_EQ(heardAfter(0.1), 1);
    EXPECT_EQ(event()["event_type"], "News_Opened");
    EXPECT_EQ(heardAfter(2), 1);
    EXPECT_EQ(event()["event_type"], "[Amplitude] Start Session");
    EXPECT_EQ(heardAfter(60), 0);
}

TEST_F(Analytics, StartASessionAtMostEveryFiveMinutes) {
    playBefore();
    controller();
    EXPECT_EQ(heardAfter(1), 1);
    const auto comeBackAfter = [&](double seconds) {
        advance(seconds);
        stage.setActive(false);
        stage.setActive(true);
        return heardAfter(1);
    };
    EXPECT_EQ(comeBackAfter(200), 0);
    EXPECT_EQ(comeBackAfter(99.5), 1);
}

TEST(SessionTracker, BeginsANewSessionAfterALongAbsence) {
    test::Client client;
    int sessions = 0;
    client.listen(SessionEvent::NEW_SESSION, [&] { ++sessions; });
    client.start<SessionTracker>();
    client.advance(0.49);
    EXPECT_EQ(sessions, 0);
    client.advance(0.01);
    EXPECT_EQ(sessions, 1);
    client.advance(1000);
    const struct {
        double away;
        int sessions;
    } rows[] = {{900, 1}, {900.001, 2}, {60, 2}};
    for (const auto& row : rows) {
        client.stage.setActive(false);
        client.advance(row.away);
        client.stage.setActive(true);
        client.advance(1);
        EXPECT_EQ(sessions, row.sessions) << row.away;
    }
}

}  // namespace
}  // namespace quill

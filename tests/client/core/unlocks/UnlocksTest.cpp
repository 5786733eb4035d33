#include <gtest/gtest.h>

#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/core/draft/TournamentEventsModel.h"
#include "client/core/factions/UserFactionsModel.h"
#include "client/core/match/MatchResultEvent.h"
#include "client/core/ranks/UserLevelModel.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/core/unlocks/UnlocksStrategy.h"
#include "tests/support/Client.h"

namespace quill {

class AlertPlayerOnUnlock;

namespace {
struct AlertDialogView : test::PlainView {};
}  // namespace
INJECTABLE(AlertDialogView)

namespace {

TEST(Unlocks, FollowTheLevelOrTheFactions) {
    const struct {
        const char* name;
        std::int32_t level;
        std::int32_t neededLevel;
        std::size_t factions;
        bool ranked;
        bool tournament;
    } rows[] = {
        {"nothing is needed", 1, 0, 4, true, false},
        {"the fifth faction", 1, 0, 5, true, true},
        {"a level short", 4, 5, 5, false, false},
        {"the very level", 5, 5, 0, true, true},
        {"a level never told counts as the first", 0, 1, 0, true, true},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        test::Client client;
        client.openStorage();
        auto& config = client.get<ServerConfigData>();
        config.rankingLevel = config.tournamentModeLevel = row.neededLevel;
        client.get<UserLevelModel>().setData(
            Received({{"levels", {{"playerLevel", row.level}, {"playerExp", 10}}}}));
        for (std::size_t i = 0; i < row.factions; ++i) {
            client.get<UserFactionsModel>().unlock(std::to_string(i));
        }
        EXPECT_EQ(client.get<UnlocksStrategy>().isRankedModeUnlocked(), row.ranked);
        EXPECT_EQ(client.get<UnlocksStrategy>().isTournamentUnlocked(), row.tournament);
    }
}

TEST(Unlocks, AMatchRaisesTheLevel) {
    test::Client client;
    auto& level = client.get<UserLevelModel>();
    level.setData(Received(json::object{{"levels", {{"playerLevel", 3}, {"playerExp", 10}}}}));
    level.setData(Received(json::object{{"decks", json::array()}}));
    client.send(MatchResultEvent::REDEEMED, {});
    EXPECT_EQ(level.playerLevel(), 3);
    client.send(MatchResultEvent::REDEEMED, {.expData = {{.endLevel = 4}}});
    EXPECT_EQ(level.playerLevel(), 4);
    EXPECT_EQ(level.playerExp(), 0);
}

TEST(Unlocks, TellOnceThatTournamentsHaveOpened) {
    test::Client client;
    client.openStorage();
    client.get<ServerConfigData>().tournamentModeLevel = 5;
    auto& windows = client.get<WindowController>();
    windows.add<AlertDialogView>();
    client.start<AlertPlayerOnUnlock>();
    const auto isToldAt = [&](int level) {
        client.send(MatchResultEvent::REDEEMED, {.expData = {{.endLevel = level}}});
        client.send(StateEvent::DISPLAYED, {States::START_SCREEN});
        client.advance(1);
        const bool isShown = windows.isShown(Windows::ALERT_DIALOG);
        windows.hideWindow(Windows::ALERT_DIALOG);
        client.advance(1);
        return isShown;
    };
    EXPECT_FALSE(isToldAt(4));
    EXPECT_TRUE(isToldAt(5));
    EXPECT_FALSE(isToldAt(6));
}

TEST(TournamentEvents, AreOpenFromTheirFirstToTheirLastSecond) {
    const struct {
        const char* name;
        json::object message;
        double wait;
        bool isInProgress;
        std::int32_t remaining;
    } rows[] = {
        {"none", {}, 0, false, -1},
        {"at once", {{"startsIn", 0}, {"endsIn", 3600}}, 0, true, 3600},
        {"a second early", {{"startsIn", 60}, {"endsIn", 120}}, 59, false, 61},
        {"begins", {{"startsIn", 60}, {"endsIn", 120}}, 60, true, 60},
        {"its last second", {{"startsIn", 60}, {"endsIn", 120}}, 120, true, 0},
        {"over", {{"startsIn", 60}, {"endsIn", 120}}, 121, false, -1},
        {"ends before it starts", {{"startsIn", 60}, {"endsIn", 10}}, 60, false, -50},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        test::Client client;
        auto& events = client.get<TournamentEventsModel>();
        events.setNextEvent({.startsIn = 0, .endsIn = 9});
        EXPECT_TRUE(events.isEventInProgress());  // as long as the server has no events
        client.get<ServerConfigData>().isTournamentEvents = true;
        events.setNextEvent(wire::read<wire::TournamentEvent>(row.message));
        client.advance(row.wait);
        EXPECT_EQ(events.isEventInProgress(), row.isInProgress);
        EXPECT_EQ(events.getTimeRemaining(), row.remaining);
    }
}

}  // namespace
}  // namespace quill

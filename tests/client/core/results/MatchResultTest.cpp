/*
 * Follows the end of a match from the fallen building to leaving the screen. CompleteMatch asks
 * the game server for the result, repeats the question when no answer comes and stops when the
 * match is reset. EndGamePopupController shows the result once the board is at rest, and the
 * queued popups follow one by one before SHOWN lets the player leave. The tests play the server by
 * hand and read requests and events from one string, with the clock moved in small steps around
 * each delay.
 */
#include <gtest/gtest.h>

#include "client/controller/MenuEvent.h"
#include "client/controller/WindowController.h"
#include "client/core/match/MatchResultEvent.h"
#include "client/core/match/PopupSequenceController.h"
#include "client/framework/sockets/SocketService.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/actions/TurnActions.h"
#include "rules/state/match/ActionQueue.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/outside/GameScreen.h"
#include "tests/support/Match.h"
#include "tests/support/SocketServer.h"

namespace quill {
class CompleteMatch;
class EndGamePopupController;
}  // namespace quill

namespace quill {
namespace {
struct EndOfGamePopup : test::PlainView {};
struct AlertDialogView : test::PlainView {};
struct SyncingScreenView : test::PlainView {};
}  // namespace

INJECTABLE(EndOfGamePopup)
INJECTABLE(AlertDialogView)
INJECTABLE(SyncingScreenView)

namespace {

// Long enough for the delayed first request to have gone out: nothing is sent within the first
// second.
constexpr double ASKED = 1.3;  // seconds after the end

struct MatchScreen : GameScreen {};

class MatchResultTest : public testing::Test {
protected:
    // Windows and the socket are prepared before the two controllers start. The listeners turn the
    // three ways a match can end into words in the log. Finally the server's record is emptied, so
    // that what connecting sent does not show up in a test.
    MatchResultTest() {
        client.injector.mapInstance<GameScreen>(std::make_shared<MatchScreen>());
        client.get<SocketService>().addServer("game", "127.0.0.1", {8080});
        client.get<SocketService>().setKeepAliveStrategy("game", 600, 20);
        client.get<SocketService>().startConnection("game");
        client.get<WindowController>().add<EndOfGamePopup>();
        client.get<WindowController>().add<AlertDialogView>();
        client.get<WindowController>().add<SyncingScreenView>();
        client.start<CompleteMatch>();
        client.start<EndGamePopupController>();
        client.listen(MatchResultEvent::SHOWN, [this] { log += "leave "; });
        client.listen(MatchEvent::EXIT, [this] { log += "exit "; });
        client.listen(MenuEvent::CRITICAL_FAILURE_REBOOT, [this] { log += "reboot "; });
        client.advance(0);
        server.heard();
    }
    // Puts the requests before the logged events, whichever came first, and empties both.
    // "redeemCompleteMatch reboot " therefore says nothing about their order.
    std::string after(double seconds) {
        client.advance(seconds);
        return server.heard() + std::exchange(log, {});
    }
    // Brings down the building whose loss wins the match for the player and announces the victory.
    void finish() {
        client.match().getBuilding("2")->setHealth(0);
        client.get<VictoryManager>().show();
    }
    bool isShown(const char* window) { return client.get<WindowController>().isShown(window); }

    test::MatchClient client;
    test::SocketServer server{client.network, 8080};
    std::string log;
};

TEST_F(MatchResultTest, AsksForTheResultShowsItAndLetsThePlayerLeave) {
    finish();
    EXPECT_EQ(after(1), "") << "whoever closes the game now sees it later";
    EXPECT_EQ(after(0.3), "redeemCompleteMatch ");
    EXPECT_EQ(server.lastMessage["matchId"], "m1");
    auto& popups = client.get<PopupSequenceController>();
    const auto note = [this](const char* name) { return [this, name] { log += name; }; };
    server.say({{"route", "redeemMatchResult"}, {"matchId", "m1"}, {"victory", true}});
    EXPECT_EQ(after(0.1), "");
    EXPECT_FALSE(isShown("EndOfGamePopup")) << "the castle still falls";
    EXPECT_EQ(after(0.3), "");
    EXPECT_TRUE(isShown("EndOfGamePopup"));
    popups.show(PostMatchPopup::PACK_EARNED, note("pack "));
    // Queued after the pack but shown before it: the order of the popups follows their kind, not
    // the order of the calls.
    popups.show(PostMatchPopup::RANKED_RESULTS, note("rank "));
    // Asking again while the result is known sends no request, and the popups keep waiting for the
    // window to close.
    client.send(VictoryEvent::REDEEM);
    EXPECT_EQ(after(5), "") << "the result is known, and the window still open";
    client.get<WindowController>().hideWindow("EndOfGamePopup");
    EXPECT_EQ(after(0.4), "rank ");
    // note() opens no window of its own, so the test gives the cue to go on by hand: here a window
    // that opens and closes, below an ActionPlaybackEvent::UPDATE. With the queue empty, the last
    // cue leads to leaving.
    client.get<WindowController>().showWindow("AlertDialogView");
    client.get<WindowController>().hideWindow("AlertDialogView");
    EXPECT_EQ(after(0.4), "pack ");
    client.send(ActionPlaybackEvent::UPDATE);
    EXPECT_EQ(after(0.4), "leave ");
    server.say({{"route", "redeemMatchResult"}, {"matchId", "m1"}, {"victory", true}});
    client.advance(1);
    EXPECT_FALSE(isShown("EndOfGamePopup")) << "once for each match";
}

TEST_F(MatchResultTest, ComesWhenTheBoardHasComeToRest) {
    auto& orders = client.get<ActionQueue>();
    // Kept in a variable because remove() needs the same action that was added.
    const auto begun = std::make_shared<EndTurnAction>();
    finish();
    client.advance(0.1);
    orders.add(begun);
    // The answer arrives before the client has asked and is accepted. It is held back as long as
    // the queue contains an action, 4 s here, and the window follows within 0.2 s of its removal.
    server.say({{"route", "redeemMatchResult"}, {"matchId", "m1"}, {"victory", true}});
    client.advance(4);
    EXPECT_FALSE(isShown("EndOfGamePopup"));
    orders.remove(begun);
    client.advance(0.2);
    EXPECT_TRUE(isShown("EndOfGamePopup"));
}

TEST_F(MatchResultTest, WaitsUntilTheMatchIsLoadedAnew) {
    client.get<WindowController>().showWindow("SyncingScreenView");
    finish();
    client.advance(0.1);
    server.say({{"route", "redeemMatchResult"}, {"matchId", "m1"}, {"victory", true}});
    client.advance(2);
    EXPECT_FALSE(isShown("EndOfGamePopup"));
    // The server does not repeat its answer after the reset. The result received before is kept
    // and shown once the match has ended anew and the syncing window is gone.
    client.send(MatchEvent::RESET);
    finish();
    client.get<WindowController>().hideWindow("SyncingScreenView");
    client.advance(0.4);
    EXPECT_TRUE(isShown("EndOfGamePopup"));
    // Drops the requests made on the way, so the last check sees just the leaving.
    server.heard();
    client.get<WindowController>().hideWindow("EndOfGamePopup");
    EXPECT_EQ(after(0.4), "leave ");
}

TEST_F(MatchResultTest, TreatsErrorsByWhatTheyMean) {
    // An answer for "m0" concerns another match and has no effect. For "m1", "alreadyComplete"
    // means there is nothing left to fetch, so the match is left; another error reports the
    // failure and asks again. A row takes 1.3 + 0.1 = 1.4 s, less than the five seconds of one
    // try, so no repeat from an earlier row mixes in.
    const struct {
        const char* match;
        const char* error;
        const char* end;
    } rows[] = {
        {"m1", "alreadyComplete", "exit "},
        {"m0", "alreadyComplete", ""},
        {"m0", "lost", ""},
        {"m1", "lost", "redeemCompleteMatch reboot "},  // and tries again
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(std::string(row.match) + row.error);
        client.send(VictoryEvent::REDEEM);
        EXPECT_EQ(after(ASKED), "redeemCompleteMatch ");
        server.say({{"route", "redeemMatchResult"}, {"matchId", row.match}, {"error", row.error}});
        EXPECT_EQ(after(0.1), row.end);
    }
}

TEST_F(MatchResultTest, TriesAgainLaterAndLater) {
    client.send(VictoryEvent::REDEEM);
    // Counted from ASKED, the clock starts at 0.4 s, so 20 s of tries end 0.4 s into the pause.
    // For a pause of 4 s, 3.4 s more reach 3.8 s, still silent, and the last 0.6 s reach 4.4 s,
    // after the next question. Each round thus begins at the same offset. The pause stops growing
    // at 16 s.
    client.advance(ASKED + 0.4);
    // Four tries of five seconds each, then a pause that doubles.
    for (const double pause : {1, 2, 4, 8, 16, 16}) {
        client.advance(20);
        server.heard();
        EXPECT_EQ(after(pause - 0.6), "") << pause;
        EXPECT_EQ(after(0.6), "redeemCompleteMatch ") << pause;
    }
}

TEST_F(MatchResultTest, AsksNoMoreOnceAMatchGoesOn) {
    // The reset comes once during the tries, at 5 s, and once in the pause after them, at 20 s.
    // Both have to be called off, without an alert.
    for (const double surrenderLostAfter : {5, 20}) {
        SCOPED_TRACE(surrenderLostAfter);
        client.send(VictoryEvent::REDEEM);
        client.advance(surrenderLostAfter + ASKED);
        client.send(MatchEvent::RESET);
        client.advance(20);
        server.heard();
        EXPECT_EQ(after(60), "");
        EXPECT_FALSE(isShown("AlertDialogView"));
    }
    // The reset ends the old question but does not block a new one when the match finishes later.
    client.send(VictoryEvent::REDEEM);
    EXPECT_EQ(after(ASKED), "redeemCompleteMatch ");
}

}  // namespace
}  // namespace quill

/*
 * Plays draft messages through the client and checks what remains in its models, on its screen and
 * on the wire. The first two tests hand parsed JSON straight to the code they check. The others
 * connect the client to a local SocketServer, let it say routes such as startDraftResult, and move
 * the time on with client.advance so that the message arrives. Each step therefore goes in the
 * same order: act or say, advance, then look.
 */
#include <gtest/gtest.h>

#include "client/controller/AnswerWait.h"
#include "client/controller/StateEvent.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowController.h"
#include "client/core/draft/DraftGroupsModel.h"
#include "client/core/draft/DraftLoader.h"
#include "client/core/draft/DraftPicks.h"
#include "client/core/draft/StartDraft.h"
#include "client/core/draft/UserDraftModel.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/sockets/SocketService.h"
#include "tests/support/Content.h"
#include "tests/support/SocketServer.h"

namespace quill {

// Has to be declared in quill itself: inside the unnamed namespace below, the same line would name
// a different class.
class DraftResultsReceiver;

namespace {
struct AlertDialogView : test::PlainView {};
struct DraftEndGameView : test::PlainView {};
}  // namespace
INJECTABLE(AlertDialogView)
INJECTABLE(DraftEndGameView)

namespace {

// Lets a test write a server message as plain text, by default as a DraftStatus. The text has to
// be an object at its top level, since get_object is called on whatever was parsed.
template <class Message = wire::DraftStatus>
Message read(const char* text) {
    return wire::read<Message>(platform::parseJson(text)->get_object());
}

// Three losses against maxLosses 3 end a run, and so do two wins against maxWins 2, while two wins
// of 7 leave it open. The last row names no limit: taken as zero, a missing limit would be reached
// by no results at all, and a run that has just begun would count as over.
TEST(DraftModels, AResultEndsARunOnlyByALimitThatIsKnown) {
    const struct {
        const char* message;
        bool isOver;
    } rows[] = {
        {R"({"gameResults": [true, false, false, false], "maxLosses": 3, "maxWins": 7})", true},
        {R"({"gameResults": [true, true], "maxLosses": 3, "maxWins": 2})", true},
        {R"({"gameResults": [true, true], "maxLosses": 3, "maxWins": 7})", false},
        {R"({"gameResults": []})", false},
    };
    for (const auto& row : rows) {
        EXPECT_EQ(isRunComplete(read<wire::DraftResult>(row.message)), row.isOver) << row.message;
    }
}

TEST(DraftModels, UndoWhatTheServerDidntTake) {
    test::Client client;
    test::loadContent(client, test::gameContent());
    auto& draft = client.get<UserDraftModel>();
    auto& runs = client.get<DraftGroupsModel>();
    const auto before = read(R"({"draft_teams": ["pirates"], "gamesWonThisEvent": 2,
        "draft_deckList": ["archer", "squire", "archer"], "ticketCount": 2, "freeEntry": true,
        "groups": [{"id": 4, "mode": "realtime2", "activeMatches": ["m"], "maxLosses": 3}]})");
    draft.load(before, "1");
    runs.load(before, "1");
    // Two tickets and the free entry make the 3. The deck list comes back as quantities, so the
    // two archers, apart in the message, are one entry; the comparison also fixes the order, with
    // the squire first.
    EXPECT_EQ(runs.freeEntryCount(), 3);
    const std::vector<UserCard> deck = {{"squire", 1}, {"archer", 2}};
    EXPECT_EQ(draft.getDeckList(), deck);

    // The card and the faction are added without a word from the server. One revertPick has to
    // undo both: the third archer goes, leaving 2, and so do the druids.
    draft.addCard("archer", "1");
    draft.addFaction("druids");
    EXPECT_EQ(draft.getDeckList().back().quantity, 3);
    draft.revertPick("1");
    EXPECT_EQ(draft.getDeckList(), deck);
    EXPECT_EQ(draft.getFactionList(), std::vector<std::string>{"pirates"});

    // A status without groups doesn't take the known run away. The result then finds it by groupId
    // 4 and adds one loss, which is below maxLosses 3, so the run stays live but without its match
    // "m".
    runs.load(read("{}"), "1");
    runs.loadFromGameComplete(read<wire::DraftResult>(R"({"groupId": 4, "gameResults": [false]})"));
    ASSERT_EQ(runs.live().size(), 1u);
    EXPECT_EQ(runs.live()[0].getLossCount(), 1);
    EXPECT_TRUE(runs.live()[0].activeMatches.empty()) << "nothing to go back to";
}

TEST(StartDraft, LeadsWhoHasPaidToThePicksHoweverLateTheServerSaysSo) {
    test::Client client;
    test::loadContent(client, test::gameContent());
    test::SocketServer server(client.network, 8080);
    client.get<SocketService>().addServer("meta", "127.0.0.1", {8080});
    client.get<SocketService>().startConnection("meta");
    client.start<StartDraft>();
    int started = 0;
    platform::Lifetime life;
    client.get<FastEventBus>().listen(DRAFT_STARTED, life, [&] { ++started; });
    client.advance(0.1);
    // The refusal must start nothing and yet not end the listening: the success after it still has
    // to bring the count to 1.
    server.say({{"route", "startDraftResult"}, {"error", "event_invalid_paid"}});
    client.advance(0.1);
    EXPECT_EQ(started, 0);
    for (int i = 0; i < 2; ++i) {
        server.say({{"route", "startDraftResult"},
                    {"version", "1"},
                    {"draft_factionPick", {"pirates", "druids"}}});
        client.advance(0.1);
        EXPECT_EQ(started, 1) << "the second is a repeat";
    }
}

/// Ann has yet to choose the deck with which she enters, and the server is silent.
struct DraftPicksTest : testing::Test {
    // Leaves each test with a pick under way: the status waits for a deck, pickDeck has been
    // called, and nobody has answered. The callback ignores its argument, so a yes and a no would
    // both raise answers.
    DraftPicksTest() {
        client.openStorage();
        client.get<Auth>().saveId("ann");
        test::loadContent(client, test::gameContent());
        client.get<SocketService>().addServer("meta", "127.0.0.1", {8080});
        client.get<SocketService>().setKeepAliveStrategy("meta", 600, 20);
        client.get<SocketService>().startConnection("meta");
        client.get<WindowController>().add<AlertDialogView>();
        client.advance(0.1);
        server.say({{"route", "authenticated"}});
        draft.load(read(R"({"waitingForConstructedDeck": true})"), "1");
        client.get<DraftPicks>().pickDeck("d1", "1", [&](bool) { ++answers; });
    }
    bool isAlertShown() { return client.get<WindowController>().isShown(Windows::ALERT_DIALOG); }

    // Has to stay ahead of server and draft, as both are initialised from it and members are built
    // in the order of their declaration.
    test::Client client;
    test::SocketServer server{client.network, 8080};
    UserDraftModel& draft = client.get<UserDraftModel>();
    int answers = 0;
};

TEST_F(DraftPicksTest, BelieveTheServerThatADeckCountsAlsoAfterASilence) {
    client.advance(21);
    EXPECT_EQ(server.lastMessage["route"], "getDraftStatus");
    // This says nothing of the pick itself, but the deck list in it is proof enough. The callback
    // runs once, the model stops waiting and no alert speaks of a failure.
    server.say({{"route", "getDraftStatusResult"}, {"draft_deckList", {"archer"}}});
    client.advance(0.1);
    EXPECT_EQ(answers, 1);
    EXPECT_FALSE(draft.isWaitingForConstructedDeck());
    EXPECT_FALSE(isAlertShown());
}

TEST_F(DraftPicksTest, LeadOutWhoeverDoesntWaitForTheAnswer) {
    std::string leadsTo;
    client.listen(StateEvent::SWITCH_STATE,
                  [&](const StateChange& change) { leadsTo += change.state + " "; });
    for (const double patience : {3, 23}) {  // by then it asks what has become of the choice
        SCOPED_TRACE(patience);
        client.advance(patience);
        // Empties the record, so that the "" further down covers just the time after leaving: 40
        // seconds in which the client neither repeats the pick nor asks for the status.
        server.heard();
        client.get<AnswerWait>().leave();
        // Taking the text out empties it for the next round. As each switch adds a word, a second
        // one would show up as "start_screen start_screen ".
        EXPECT_EQ(std::exchange(leadsTo, {}), "start_screen ");
        EXPECT_FALSE(client.get<ViewController>().isLocked());
        EXPECT_FALSE(client.get<DraftLoader>().isLoaded()) << "whoever comes back sees what counts";
        client.advance(40);
        EXPECT_EQ(server.heard(), "");
        EXPECT_FALSE(isAlertShown());
        // Puts a pick under way again, so that the second round begins as the first did.
        client.get<DraftPicks>().pickDeck("d1", "1", [&](bool) { ++answers; });
    }
    // Leaving drops the callback altogether. A call with false would have been counted too.
    EXPECT_EQ(answers, 0);
}

TEST(DraftResults, SayThatAMatchDidntCountInsteadOfShowingTheLastOneAgain) {
    test::Client client;
    test::loadContent(client, test::gameContent());
    test::SocketServer server(client.network, 8080);
    client.get<SocketService>().addServer("meta", "127.0.0.1", {8080});
    client.get<SocketService>().startConnection("meta");
    client.get<WindowController>().add<AlertDialogView>();
    client.get<WindowController>().add<DraftEndGameView>();
    client.start<DraftResultsReceiver>();
    client.advance(0.1);
    // Lets a second pass before it looks, so that a message just said has arrived and its window
    // is up.
    const auto isShown = [&](const char* window) {
        client.advance(1);
        return client.get<WindowController>().isShown(window);
    };
    // One win of 7 ends nothing, so the run itself has no say in which window opens. The same
    // object is sent twice with isUncounted changed, and that flag alone decides between the alert
    // and DRAFT_MATCH.
    json::object result = {
        {"route", "draftResults"}, {"groupId", 4},   {"gameResults", json::array{true}},
        {"isUncounted", true},     {"maxLosses", 3}, {"maxWins", 7}};
    server.say(result);
    EXPECT_TRUE(isShown(Windows::ALERT_DIALOG));
    EXPECT_FALSE(isShown(Windows::DRAFT_MATCH));
    client.get<WindowController>().hideWindow(Windows::ALERT_DIALOG);
    result["isUncounted"] = false;
    server.say(result);
    EXPECT_TRUE(isShown(Windows::DRAFT_MATCH));
}

}  // namespace
}  // namespace quill

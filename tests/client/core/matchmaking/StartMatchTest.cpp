/*
 * Follows a player's way into a match: choosing a deck, asking for a ranked, practice or friend
 * match, waiting, and answering challenges. The fixture joins a client to a scripted SocketServer
 * and compares two strings, heard() for the routes that the server received and seen() for the
 * texts that windows showed. Reading empties both, so an expectation covers what came since the
 * last reading. Time moves when a test advances the clock; say() and heard() advance it by 0, just
 * to let messages through.
 */
#include <gtest/gtest.h>

#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/StateMap.h"
#include "client/controller/States.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowController.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/core/friends/UserFriendsModel.h"
#include "client/core/match/MatchListModel.h"
#include "client/core/matchmaking/NewGameSettingsModel.h"
#include "client/core/matchmaking/NewMatchDeckList.h"
#include "client/core/matchmaking/RealtimeQueueManager.h"
#include "client/core/matchmaking/RequestFriendMatch.h"
#include "client/core/matchmaking/StartMatchEvent.h"
#include "client/core/matchmaking/StartMatchModel.h"
#include "client/core/matchmaking/StartRealTimeMatch.h"
#include "client/core/packs/UserPacksModel.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/sound/SoundDevice.h"
#include "rules/state/content/GameMode.h"
#include "rules/state/match/MatchModel.h"
#include "tests/support/Content.h"
#include "tests/support/SocketServer.h"

namespace quill {
// A declaration is enough, as the handler is just a template argument to start.
class RealtimeMatchRequestHandler;
}  // namespace quill

namespace quill {
namespace {

// Bare views in place of the real windows. The tests read their externalData and send the results
// that a player's click would send.
struct AlertDialogView : test::PlainView {};
struct ConfirmDialogView : test::PlainView {};
struct RealtimeQueueView : test::PlainView {};
struct DeckSelectPopup : test::PlainView {};
struct AnyScreen : test::PlainView {
    void postConstruct() { load(); }
};

}  // namespace

INJECTABLE(AlertDialogView)
INJECTABLE(ConfirmDialogView)
INJECTABLE(RealtimeQueueView)
INJECTABLE(DeckSelectPopup)
INJECTABLE(AnyScreen)

namespace {

// The two playable decks stand in reverse order of their ordinals, so a list that reads early,
// late has been sorted. The ai and dev rows don't appear in the lists expected below.
constexpr const char* TABLES = R"({"Building": [{"name": "castle"}], "DefaultDeck": [
    {"name": "late", "ordinal": 2, "team": ["pirates", "vikings"]},
    {"name": "early", "ordinal": 1, "team": ["pirates"]},
    {"name": "machine", "ai": 1}, {"name": "draft", "dev": 1}]})";

/// A player who may wait for a match, beside a server that says what the test says.
class StartMatchTest : public testing::Test {
protected:
    StartMatchTest() {
        client.injector.mapInstance(*sound);
        client.openStorage();
        client.get<Auth>().saveId("ann");
        client.setTexts({{"dialog.liveMatch.queueFailed", "refused"},
                         {"dialog.liveMatch.queueFailed.opponentBusy", "busy"},
                         {"dialog.liveMatch.queueFailed.opponentDeclined", "not #*"},
                         {"dialog.liveMatch.queueFailed.challengeOver", "over"},
                         {"dialog.liveMatch.invalidDeck", "bad deck"},
                         {"dialog.liveMatch.declined", "declined"},
                         {"dialog.startMatch.deckTooSmall", "needs #*"},
                         {"dialog.liveMatch.challenged.body", "#* calls"},
                         {"friendMatch.gameMode.hero", "#* calls heroes"},
                         {"realtime.matchFailed", "no match"},
                         {"realtime.leftQueue.body", "left"},
                         {"realtime.challenge.body", "sent"},
                         {"realtime.enteredQueue.body", "searching"}});
        test::loadContent(client, TABLES, "v1");
        auto& windows = client.get<WindowController>();
        windows.add<AlertDialogView>();
        windows.add<ConfirmDialogView>();
        windows.add<RealtimeQueueView>();
        windows.add<DeckSelectPopup>();
        // Records windows in the order in which they appear: the queue window as a bare word, the
        // others by the text in their externalData.
        client.listen(WindowEvent::WAS_SHOWN, [this](const WindowChange& change) {
            const auto window = client.get<WindowController>().showWindow(change.c);
            shown += (change.c == Windows::QUEUE ? "window" : window->externalData()->text("text"));
            shown += " ";
        });
        client.get<SocketService>().addServer("game", "127.0.0.1", {80});
        client.get<SocketService>().startConnection("game");
        client.start<StartMatchModel>();
        client.advance(1);
        server.say({{"route", "authenticated"}});
        client.advance(0);
        // Reads away the traffic of the login, so that the first heard() of a test begins with the
        // test's own requests.
        server.heard();
        client.get<NewGameSettingsModel>().setDeck("early");
    }

    void say(json::object message) {
        server.say(message);
        client.advance(0);
    }
    /// The answer to the last request.
    void answer(const char* route, json::object message = {}) {
        message["route"] = route;
        // The client ignores an answer to another attempt, so the id comes from the last message
        // the server got. That has to be the request itself: call this before the client sends
        // something else.
        message["attemptId"] = server.lastMessage["attemptId"];
        say(std::move(message));
    }
    // The handler asks its questions at the start screen and holds them back at the title, so the
    // client is taken there before a challenge comes.
    void hearChallenges() {
        client.get<StateMap>().add<AnyScreen>(States::SPLASH_SCREEN);
        client.get<StateMap>().add<AnyScreen>(States::START_SCREEN);
        client.get<StateController>().startup();
        client.send(StateEvent::SWITCH_STATE, {States::START_SCREEN});
        client.start<RealtimeMatchRequestHandler>();
        client.advance(1);
    }
    void challenge(const char* from, const char* mode) {
        say({{"route", "receivedMatchRequest"},
             {"fromUser", from},
             {"name", from},
             {"gameMode", mode}});
    }
    // The size is what counts here, so the deck is made of copies of one card: 40 are enough, 39
    // too few. setData takes the whole list, so the decks already there are passed along.
    void addDeck(const char* id, std::size_t cards, json::array teams = {}) {
        auto deck = std::make_shared<UserDeck>();
        deck->load({{"_id", id},
                    {"label", id},
                    {"teams", teams},
                    {"cards", json::array(cards, json::value("squire"))}});
        auto decks = client.get<UserDecksModel>().all();
        decks.push_back(deck);
        client.get<UserDecksModel>().setData(decks);
    }
    std::string heard() {
        client.advance(0);
        return server.heard();
    }
    std::string seen() { return std::exchange(shown, {}); }
    bool isLocked() { return client.get<ViewController>().isLocked(); }

    // The order of these members matters. The device is declared before the client that uses it,
    // and so is destroyed after it; the server and the two references are initialised from the
    // client and have to follow it.
    std::unique_ptr<platform::SoundDevice> sound = platform::makeSilentSoundDevice();
    test::Client client;
    test::SocketServer server{client.network, 80};
    StartMatchModel& start = client.get<StartMatchModel>();
    RealtimeQueueManager& queue = client.get<RealtimeQueueManager>();
    std::string shown;
};

// Whatever the server answers, or doesn't: the player can act again.
TEST_F(StartMatchTest, EveryEndOfARequestGivesTheScreenBack) {
    const struct {
        const char* name;
        const char* answer;
        json::object fields;
        const char* shown;
        bool isQueued;
    } rows[] = {
        {"confirmed", "enteredMatchQueue", {}, "searching ", true},
        {"refused", "enterQueueFailed", {}, "refused ", false},
        {"busy", "enterQueueFailed", {{"reason", "opponentBusy"}}, "busy ", false},
        {"too late", "enterQueueFailed", {{"reason", "challengeOver"}}, "over ", false},
        {"bad deck", "enterQueueFailed", {{"errorCode", "invalidDeck,mine"}}, "bad deck ", false},
        {"declined", "matchRequestDeclined", {}, "declined ", false},
        {"silence", nullptr, {}, "no match ", false},
    };
    addDeck("mine", 40);
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        start.startRankedMatch("v1");
        EXPECT_EQ(heard(), "enterQueue ");
        EXPECT_TRUE(isLocked());
        // An answer with a foreign attemptId must not unlock the screen, or a late reply to an old
        // request would end the new one.
        say({{"route", "enteredMatchQueue"}, {"attemptId", "of another time"}});
        EXPECT_TRUE(isLocked());
        if (row.answer) {
            answer(row.answer, row.fields);
        } else {
            // Without a word from the server the request gives itself up within 12 seconds.
            client.advance(12);
        }
        EXPECT_FALSE(isLocked());
        EXPECT_EQ(queue.isInRankedQueue(), row.isQueued);
        EXPECT_EQ(seen(), row.shown);
        heard();
        // Cancelling sends leaveQueue even in the rows where no place is held, and shows nothing.
        // It also brings the queue back to rest for the next row.
        client.send(StartMatchEvent::CANCEL_WAITING);
        EXPECT_FALSE(queue.isInQueue());
        EXPECT_EQ(heard(), "leaveQueue ");
        EXPECT_EQ(seen(), "");
    }
    // The errorCode in the row "bad deck" names this deck after the comma, and the client has
    // removed it from its list.
    EXPECT_FALSE(client.get<UserDecksModel>().getDeck("mine"));
}

TEST_F(StartMatchTest, AnotherStartLeavesTheOldQueue) {
    client.get<ServerConfigData>().waitForQueue = true;
    start.startRankedMatch("v1");
    heard();
    answer("enteredMatchQueue");
    EXPECT_EQ(seen(), "window ");
    start.startPracticeMatch("v1");
    // The order counts: the old place is given up before the new request goes out.
    EXPECT_EQ(heard(), "leaveQueue practiceMatch ");
    EXPECT_EQ(seen(), "left ");
    EXPECT_FALSE(isLocked());
    EXPECT_FALSE(client.get<WindowController>().isShown(Windows::QUEUE));
}

TEST_F(StartMatchTest, JoinsAgainWhenTheServerHasForgottenIt) {
    start.startRankedMatch("v1");
    // An updateStatus without queue means that the server holds no place for the player. While the
    // request is open it is ignored; after the confirmation it leads to a new enterQueue. With
    // queue set to true nothing is sent.
    say({{"route", "updateStatus"}});
    EXPECT_EQ(heard(), "enterQueue ") << "not while it asks";
    answer("enteredMatchQueue");
    say({{"route", "updateStatus"}, {"queue", true}});
    EXPECT_EQ(heard(), "");
    say({{"route", "updateStatus"}});
    EXPECT_EQ(heard(), "enterQueue ");
    seen();
    answer("enteredMatchQueue");
    // An unanswered request has failed after 12 seconds, so 13 show that the confirmation stopped
    // that clock.
    client.advance(13);
    EXPECT_TRUE(queue.isInRankedQueue());
    EXPECT_EQ(seen(), "");
}

// Or a ranked match would begin by itself after the player was told that there is none.
TEST_F(StartMatchTest, LeavesEveryPlaceThatItHasGivenUp) {
    start.startRankedMatch("v1");
    client.advance(12);
    EXPECT_EQ(heard(), "enterQueue ping leaveQueue ");
    // The client has already left, so a confirmation that comes now, or a status that still
    // reports a place, is met with another leaveQueue. The player isn't troubled again: "no match"
    // appears once.
    say({{"route", "enteredMatchQueue"}, {"attemptId", "late"}});
    EXPECT_EQ(heard(), "leaveQueue ");
    say({{"route", "updateStatus"}, {"queue", true}});
    EXPECT_EQ(heard(), "leaveQueue ");
    EXPECT_EQ(seen(), "no match ");
}

TEST_F(StartMatchTest, GoesToTheMatchThatWasMadeHoweverLate) {
    start.startRankedMatch("v1");
    client.advance(20);
    EXPECT_EQ(seen(), "no match ");
    // The word "declined" in place of a match id is a refusal: it brings up the notice and stores
    // no match. A real id counts even 20 seconds after the request, although the player has been
    // told "no match".
    say({{"route", "matchmakingMessage"}, {"matchId", "declined"}, {"serverId", "game"}});
    EXPECT_EQ(seen(), "declined ");
    EXPECT_FALSE(client.get<MatchListModel>().getRealtime());
    say({{"route", "matchmakingMessage"}, {"matchId", "m1"}, {"serverId", "game"}});
    ASSERT_TRUE(client.get<MatchListModel>().getRealtime());
    EXPECT_EQ(client.get<MatchListModel>().getRealtime()->id, "m1");
}

TEST_F(StartMatchTest, TakesBackAWishThatTheServerFulfilsTooLate) {
    const auto fulfil = [&](const json::value& wishId) {
        say({{"route", "matchmakingMessage"},
             {"matchId", "m1"},
             {"serverId", "game"},
             {"match", {{"wishId", wishId}}}});
        return bool(client.get<MatchListModel>().getRealtime());
    };
    // Two ways to end a wish: after 1 second the player cancels, and by 11 the wait has run out by
    // itself. Either way the server's last message still names the wish, and a match made for it
    // is turned down with leaveQueue.
    for (const double patience : {1.0, 11.0}) {
        start.startPracticeMatch("v1");
        heard();
        const json::value wishId = server.lastMessage["wishId"];
        client.advance(patience);
        if (patience < 10) client.send(StartMatchEvent::CANCEL_WAITING);
        heard();
        EXPECT_EQ(server.lastMessage["wishId"], wishId);
        EXPECT_FALSE(fulfil(wishId));
        EXPECT_EQ(heard(), "leaveQueue ");
    }
    start.startPracticeMatch("v1");
    heard();
    EXPECT_TRUE(fulfil(server.lastMessage["wishId"]));
}

TEST_F(StartMatchTest, OnlyAWholeDeckGoesIntoAMatch) {
    addDeck("small", 39);
    addDeck("whole", 40);
    // An empty or unknown deck sends nothing and says nothing, 39 cards bring up the number
    // needed, and 40 go through. So does the default deck late, though its table row lists no
    // cards.
    const struct {
        const char* deck;
        const char* sent;
        const char* shown;
    } rows[] = {
        {"", "", ""},
        {"gone", "", ""},
        {"small", "", "needs 40 "},
        {"whole", "v2RequestMatch ", ""},
        {"late", "v2RequestMatch ", ""},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.deck);
        start.reset();
        start.opponent = "ben";
        start.selectDeck(row.deck, "v1");
        EXPECT_EQ(heard(), row.sent);
        EXPECT_EQ(seen(), row.shown);
        queue.end();
    }
    // The draw passes over small, which is incomplete, and over the default decks, so whole is the
    // one deck it can yield.
    client.get<NewGameSettingsModel>().setDeck("__random");
    start.startPracticeMatch("v1");
    EXPECT_EQ(heard(), "practiceMatch ");
    EXPECT_EQ(server.lastMessage["deck"], "whole");
}

TEST_F(StartMatchTest, OffersUsableDecksFirstAndSaysWhatIsWrongWithOthers) {
    client.get<ServerConfigData>().allowAllDefaultDecks = true;
    auto& decks = client.get<NewMatchDeckList>();
    // Writes the ids in order and marks a deck that can't be used with a minus; spacers are
    // exempt.
    const auto list = [&](const GameMode* mode = nullptr, NewMatchDeckList::Options options = {}) {
        std::string ids;
        for (const UserDeck& deck : decks.getList("v1", mode, options)) {
            ids += deck.id + (deck.isSpacer || decks.isUsable(deck, mode) ? " " : "- ");
        }
        return ids;
    };
    EXPECT_EQ(list(), "__defaultSpacer2 early late ");
    addDeck("a", 3);
    addDeck("Z", 40, {"pirates", "vikings"});
    addDeck("b", 40, {"pirates"});
    // Usable decks come first and the rest of the player's own after them, sorted by name without
    // regard to case: b before Z. With its 3 cards a falls behind both.
    EXPECT_EQ(list(), "__customSpacer b Z a- __defaultSpacer2 early late ");
    EXPECT_EQ(list(nullptr, {.forbidDefault = true}), "b Z a- ");
    GameMode hero;
    hero.maxFactions = 1;
    // One faction is allowed, which rules out Z with its two teams. Neither default decks nor
    // spacers are listed for this mode.
    EXPECT_EQ(list(&hero), "b a- Z- ");
    hero.excludeCards_pirates = {"squire"};
    // Excluding squire for pirates rules out b as well, and with nothing usable left the names
    // alone decide the order.
    EXPECT_EQ(list(&hero), "a- b- Z- ");
}

// Each question keeps its challenger, whoever else comes meanwhile.
TEST_F(StartMatchTest, AnswersTheChallengerWhomTheQuestionNames) {
    hearChallenges();
    auto& windows = client.get<WindowController>();
    // Hides the fixture's method of the same name. The result goes back with the question's own
    // externalData, which ties it to its challenger, and hiding the window makes room for the next
    // question.
    const auto answer = [&](const auto& result) {
        const auto question = windows.showWindow(Windows::CONFIRM_DIALOG);
        question->events().send(result, question->externalData());
        windows.hideWindow(Windows::CONFIRM_DIALOG);
    };
    // Ben's repeated challenge makes one question, Cid's waits behind it, and Ann's is dropped
    // because she is the player. So the cancel below declines ben, and the answer after it
    // concerns cid.
    challenge("ben", "standard");
    challenge("ben", "standard");
    challenge("cid", "hero");
    challenge("ann", "hero");
    answer(WindowResult::CANCELLED_WITH_BUTTON);
    EXPECT_EQ(heard(), "declineRequest ");
    EXPECT_EQ(server.lastMessage["requestFrom"], "ben");
    answer(WindowResult::CONFIRMED);
    const auto choice = windows.showWindow(Windows::DECK_SELECT);
    EXPECT_TRUE(choice->externalData()->get<bool>("allowClose"));
    start.selectDeck("late", "v1");
    EXPECT_EQ(heard(), "v2RequestMatch ");
    EXPECT_EQ(server.lastMessage["opponent"], "cid");
    EXPECT_EQ(server.lastMessage["gameMode"], "hero");
    challenge("dan", "hero");
    answer(WindowResult::CONFIRMED);
    EXPECT_EQ(heard(), "declineRequest ");
    EXPECT_EQ(server.lastMessage["requestFrom"], "cid") << "who would wait for ever";
    challenge("dan", "standard");
    EXPECT_FALSE(windows.isShown(Windows::CONFIRM_DIALOG)) << "a deck for him is being chosen";
    const auto next = windows.showWindow(Windows::DECK_SELECT);
    next->events().send(WindowResult::CANCELLED, next->externalData());
    EXPECT_EQ(heard(), "declineRequest ");
    EXPECT_EQ(server.lastMessage["requestFrom"], "dan");
    EXPECT_FALSE(windows.isShown(Windows::CONFIRM_DIALOG)) << "nobody challenges themselves";
}

TEST_F(StartMatchTest, DeclinesNoChallengeThatIsOver) {
    hearChallenges();
    challenge("ben", "standard");
    auto& windows = client.get<WindowController>();
    const auto question = windows.showWindow(Windows::CONFIRM_DIALOG);
    question->events().send(WindowResult::CONFIRMED, question->externalData());
    // The challenge ends between the player's yes and the choice of a deck, so closing the choice
    // has nobody left to decline.
    say({{"route", "matchRequestOver"}, {"fromUser", "ben"}});
    const auto choice = windows.showWindow(Windows::DECK_SELECT);
    choice->events().send(WindowResult::CANCELLED, choice->externalData());
    EXPECT_EQ(heard(), "") << "ben may ask again at once";
}

// Its lines close soon, and with them goes who is asked there.
TEST_F(StartMatchTest, AsksNobodyWhoIsStillAtTheTitle) {
    hearChallenges();
    const auto isAskedAt = [&](const char* screen) {
        client.send(StateEvent::SWITCH_STATE, {screen});
        client.advance(1);
        return client.get<WindowController>().isShown(Windows::CONFIRM_DIALOG);
    };
    isAskedAt(States::SPLASH_SCREEN);
    challenge("ben", "standard");
    EXPECT_FALSE(isAskedAt(States::SPLASH_SCREEN));
    // The challenge that came at the title was kept, not lost, and is asked about once the start
    // screen is there.
    EXPECT_TRUE(isAskedAt(States::START_SCREEN));
}

TEST_F(StartMatchTest, LetsNobodyTakeAPackOutOfThePlayersHands) {
    hearChallenges();
    auto& windows = client.get<WindowController>();
    auto& packs = client.get<UserPacksModel>();
    packs.inProgress = true;
    challenge("ben", "standard");
    client.advance(5);
    EXPECT_FALSE(windows.isShown(Windows::CONFIRM_DIALOG));
    packs.inProgress = false;
    // The question that was held back gets 1.1 seconds to come up after the flag is cleared.
    client.advance(1.1);
    EXPECT_TRUE(windows.isShown(Windows::CONFIRM_DIALOG));
}

TEST_F(StartMatchTest, NamesTheFriendWhoHasDeclined) {
    client.get<UserFriendsModel>().loadFriendData({{._id = "ben", .name = "Benedict"}});
    client.get<RequestFriendMatch>().execute("ben", "v1");
    start.selectDeck("late", "v1");
    seen();
    answer("enterQueueFailed", {{"reason", "opponentDeclined"}});
    EXPECT_EQ(seen(), "not Benedict ");
    auto& windows = client.get<WindowController>();
    // Cid's challenge has nothing to do with the notice and leaves it open; Ben's own closes it.
    challenge("cid", "standard");
    EXPECT_TRUE(windows.isShown(Windows::ALERT_DIALOG));
    challenge("ben", "standard");
    EXPECT_FALSE(windows.isShown(Windows::ALERT_DIALOG)) << "it isn't true any more";
}

// Or the friend would wait for an answer to a question that nobody has heard.
TEST_F(StartMatchTest, OnlyAChallengeThatWaitsAnswersThatOfTheOther) {
    hearChallenges();
    auto& windows = client.get<WindowController>();
    const auto isAsked = [&] {
        challenge("ben", "standard");
        const bool isShown = windows.isShown(Windows::CONFIRM_DIALOG);
        windows.hideWindow(Windows::CONFIRM_DIALOG);
        return isShown;
    };
    client.get<RequestFriendMatch>().execute("ben", "v1");
    EXPECT_TRUE(isAsked()) << "the player may yet choose no deck";
    for (const char* end : {"enterQueueFailed", "matchRequestDeclined"}) {
        SCOPED_TRACE(end);
        // From here on the player's own request to Ben is out, and his challenge is held back
        // instead of asked. When that request ends, the challenge comes up within 1.1 seconds. The
        // message that ends it carries no attemptId and still counts.
        start.selectDeck("late", "v1");
        EXPECT_FALSE(isAsked());
        answer("enteredMatchQueue");
        EXPECT_FALSE(isAsked());
        say({{"route", end}});
        client.advance(1.1);
        EXPECT_TRUE(windows.isShown(Windows::CONFIRM_DIALOG)) << "what was asked meanwhile";
        EXPECT_TRUE(isAsked());
    }
}

}  // namespace
}  // namespace quill

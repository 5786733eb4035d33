/*
 * Plays Ann's side of friendships against a local "meta" server that says what each test needs.
 * What she asks is read from server.heard() as routes, and what she gets to see from seen() as
 * texts, windows and changes of state. Friends and open requests arrive together in
 * updateFriendsv2, single requests in friendRequestReceived, and answer replies to the question on
 * screen. Reading either record empties it, so many steps read one just to start afresh.
 */
#include <gtest/gtest.h>

#include "client/controller/AnswerWait.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/ViewController.h"
#include "client/core/account/User.h"
#include "client/core/friends/AddFriendByName.h"
#include "client/core/friends/FriendDataLoader.h"
#include "client/core/friends/FriendRequestsDisplay.h"
#include "client/core/friends/FriendsOnlineStatusModel.h"
#include "client/core/friends/RecentPlayersModel.h"
#include "client/core/friends/RemoveFriend.h"
#include "client/core/friends/UserFriendsModel.h"
#include "client/core/menus/PlayerWait.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/framework/sockets/SocketService.h"
#include "tests/client/core/account/AccountClient.h"
#include "tests/support/SocketServer.h"

namespace quill {

namespace {
struct EnterUserNameWindow : test::PlainView {};
}  // namespace
INJECTABLE(EnterUserNameWindow)

namespace {

/// Ann, who has a line to "meta".
struct FriendsTest : testing::Test, AccountClient {
    FriendsTest() {
        get<WindowController>().add<EnterUserNameWindow>();
        // The name goes where #* stands: friends.requestSent is seen as "asked Cid".
        setTexts({{"dialog.notAllowedInGame", "after the match"},
                  {"friends.notFound", "nobody is #*"},
                  {"friends.noSelf", "that is you"},
                  {"friends.alreadyFriends", "#* is one"},
                  {"friends.requestSent", "asked #*"},
                  {"friends.requestReceived", "#*?"},
                  {"friends.handle.isFriend", "#*!"}});
        get<User>().setup(ANNS_LOGIN);
        get<SocketService>().addServer("meta", "127.0.0.1", {8080});
        get<SocketService>().setKeepAliveStrategy("meta", 1000, 10);
        get<SocketService>().startConnection("meta");
        start<FriendsOnlineStatusModel>();
        start<FriendDataLoader>();
        advance(0.1);
        server.say({{"route", "authenticated"}});
        show("start_screen");
        // What logging in has asked and shown is dropped, so that each test starts with both
        // records empty.
        server.heard();
        seen();
    }
    void show(const char* state) {
        send(StateEvent::SWITCH_STATE, {state});
        advance(0.1);
        advance(0.1);
    }
    // Steps twice, so that something put off by the first step still has its turn before the test
    // looks.
    void say(const json::object& message) {
        server.say(message);
        advance(0.02);
        advance(0.02);
    }
    /// To the last question, which nobody waits for any more.
    void answerLate(json::object answer) {
        // Ties the answer to its question. The question has to be the last message the server got,
        // or the answer would carry the id of another.
        answer["requestId"] = server.lastMessage["requestId"];
        say(answer);
    }
    // Returns what Ann sees after asking for a name. Without an error argument the server stays
    // silent, which suits names that the client settles by itself.
    std::string add(const char* name, const char* error = nullptr) {
        get<AddFriendByName>().execute(name, note());
        advance(0.01);
        if (error) {
            say({{"route", "sendFriendRequestResult"}, {"error", error}, {"name", name}});
        }
        advance(6);
        return seen();
    }
    // Hands the dialog's own data back along with the event. Hiding it and stepping on then makes
    // room for the next question in the queue.
    void answer(platform::Event<DataMapPtr> how) {
        const auto dialog = get<WindowController>().showWindow(Windows::CONFIRM_DIALOG);
        dialog->tell(how, dialog->externalData());
        get<WindowController>().hideWindow(Windows::CONFIRM_DIALOG);
        advance(0.02);
    }
    // The name serves as the id too, so tests can look friends up by name. A list replaces the one
    // before it: whoever is missing from it is no friend any more.
    void load(std::initializer_list<const char*> names, json::array requests = {}) {
        json::array list;
        for (const char* name : names) list.push_back({{"_id", name}, {"name", name}});
        say({{"route", "updateFriendsv2"}, {"list", list}, {"requests", std::move(requests)}});
    }
    void closeAlert() {
        get<WindowController>().hideWindow(Windows::ALERT_DIALOG);
        advance(0.02);
    }

    test::SocketServer server{network, 8080};
};

TEST_F(FriendsTest, AreAskedOnceAndARefusalIsToldOnce) {
    load({"Ben"});
    server.heard();
    // Ben is in the list and Ann is the user herself, so both are turned down without a question
    // to the server.
    EXPECT_EQ(add("Ben"), "Ben is one ");
    EXPECT_EQ(add("Ann"), "that is you ");
    EXPECT_EQ(server.heard(), "");
    EXPECT_EQ(add("Cid", ""), "asked Cid accepted ");
    // The whole record is compared, so a repeat during the six seconds that add waits would show
    // as a second route.
    EXPECT_EQ(server.heard(), "sendFriendRequest ");
    EXPECT_EQ(add("Dan", "not_found"), "nobody is Dan refused ");
    EXPECT_EQ(server.heard(), "sendFriendRequest ");
}

TEST_F(FriendsTest, DontHoldWhoeverCantWaitForThem) {
    auto& wait = get<PlayerWait>();
    EXPECT_FALSE(wait.isOn());
    get<AddFriendByName>().execute("Cid", note());
    advance(3);
    EXPECT_TRUE(wait.isOn());
    EXPECT_TRUE(wait.mayLeave());
    wait.leave();
    EXPECT_FALSE(get<ViewController>().isLocked());
    seen();
    // Leaving unlocked the view but didn't take the request back. Its answer is still told when it
    // comes, and must not lock anything again.
    answerLate({{"route", "sendFriendRequestResult"}, {"error", ""}, {"name", "Cid"}});
    EXPECT_EQ(seen(), "asked Cid accepted ");
    EXPECT_FALSE(get<ViewController>().isLocked());
}

TEST_F(FriendsTest, NobodyHearsOfWhatWasCancelledOnASilentLine) {
    load({"Ben"}, {{{"userId", "Cid"}, {"userName", "Cid"}}});
    // The last row confirms the question that Cid's request has brought up. That is why the list
    // with this request is loaded before the loop and again at the end of each round.
    const struct {
        const char* route;
        std::function<void()> ask;
    } rows[] = {
        {"removeFriend ", [&] { get<RemoveFriend>().execute("Ben"); }},
        {"sendFriendRequest ", [&] { get<AddFriendByName>().execute("Dan", {}); }},
        {"handleFriendRequest ", [&] { answer(WindowResult::CONFIRMED); }},
    };
    for (const bool isBroken : {false, true}) {
        for (const auto& row : rows) {
            SCOPED_TRACE(testing::Message() << row.route << "broken: " << isBroken);
            if (isBroken) server.hangUp();
            advance(0.02);
            server.heard();
            row.ask();
            advance(0.02);
            EXPECT_EQ(server.heard(), isBroken ? "" : row.route);
            get<AnswerWait>().leave();
            advance(5);
            // The line is back and logged in, so a request that had been kept for it would go out
            // now. Leaving has to have thrown it away.
            if (isBroken) server.say({{"route", "authenticated"}});
            advance(20);
            // Looks for this one route, as other messages may well go out once the line is back.
            EXPECT_EQ(server.heard().find(row.route), std::string::npos);
            EXPECT_FALSE(get<WindowController>().isShown(Windows::ALERT_DIALOG));
            EXPECT_FALSE(get<ViewController>().isLocked());
            load({"Ben"}, {{{"userId", "Cid"}, {"userName", "Cid"}}});
        }
    }
    // On a line that works, the removal is already under way when Ann leaves, so the late answer
    // still has to take Ben off the list.
    get<RemoveFriend>().execute("Ben");
    advance(0.02);
    get<AnswerWait>().leave();
    answerLate({{"route", "removeFriendResult"}, {"targetId", "Ben"}});
    EXPECT_FALSE(get<UserFriendsModel>().isFriend("Ben")) << "it had left already";
}

TEST_F(FriendsTest, AreAskedForAgainAfterABreak) {
    load({"Ben"});
    server.heard();
    // The event alone leads to a new question, although a list is already loaded.
    send(SERVER_CONFIG_UPDATED);
    advance(0.1);
    EXPECT_EQ(server.heard(), "getFriends ") << "somebody may have joined them";
}

TEST_F(FriendsTest, AreAskedOnlyByThoseWithAName) {
    get<User>().setName("");
    get<AddFriendByName>().execute("Ben", note());
    EXPECT_EQ(seen(), "EnterUserNameWindow ");
    // During a match a text takes the place of the window. Neither attempt may send anything,
    // which the last line checks for both at once.
    show("game");
    seen();
    get<AddFriendByName>().execute("Ben", note());
    EXPECT_EQ(seen(), "after the match ") << "the next step would end it";
    EXPECT_EQ(server.heard(), "");
}

TEST_F(FriendsTest, AskOneAfterTheOtherAndNeverDuringAMatch) {
    const auto ask = [&](const char* name) {
        say({{"route", "friendRequestReceived"}, {"userId", name}, {"userName", name}});
    };
    // This question uses the same dialog as the requests, so Ben and Cid have to wait until it is
    // answered.
    get<DialogPopupController>().confirm("Give up?");
    seen();
    ask("Ben");
    ask("Cid");
    ask("Cid");
    EXPECT_EQ(seen(), "") << "the answer to the other question isn't theirs";
    answer(WindowResult::CONFIRMED);
    EXPECT_EQ(seen(), "Ben? ");
    // Takes Ben's question away without an answer. It therefore stays open through the match and
    // comes back on the start screen, still ahead of Cid's.
    get<WindowController>().hideAll();
    show("game");
    EXPECT_EQ(seen(), "-> game ");
    show("start_screen");
    EXPECT_EQ(seen(), "-> start_screen Ben? ") << "nobody has answered";
    server.heard();
    answer(WindowResult::CONFIRMED);
    EXPECT_EQ(server.heard(), "handleFriendRequest ");
    EXPECT_EQ(server.lastMessage["accept"], true);
    say({{"route", "handleFriendRequestResult"}, {"accept", true}, {"userName", "Ben"}});
    EXPECT_EQ(seen(), "Ben! ") << "the next question would cover it";
    closeAlert();
    EXPECT_EQ(seen(), "Cid? ");
    get<User>().setup(DEVICE_LOGIN);
    EXPECT_FALSE(get<WindowController>().isShown(Windows::CONFIRM_DIALOG))
        << "it was for another account";
}

TEST_F(FriendsTest, AreNotAskedForWhatIsSettled) {
    const json::object ben = {{"userId", "Ben"}, {"userName", "Ben"}};
    const json::object cid = {{"userId", "Cid"}, {"userName", "Cid"}};
    load({}, {ben});
    EXPECT_EQ(seen(), "Ben? ");
    // Ben is now a friend, so his open question is withdrawn without an answer from Ann.
    load({"Ben"});
    EXPECT_FALSE(get<WindowController>().isShown(Windows::CONFIRM_DIALOG))
        << "they have asked each other";
    EXPECT_EQ(add("Ben", ""), "Ben is one ");
    closeAlert();
    load({"Ben"}, {cid});
    EXPECT_EQ(seen(), "Cid? ");
    // The button is a real no, unlike going back, so the same request in the next list must not
    // bring the question up again.
    answer(WindowResult::CANCELLED_WITH_BUTTON);
    load({"Ben"}, {cid});  // by a server that hasn't heard the answer
    say({{"route", "handleFriendRequestResult"}, {"accept", false}, {"userName", "Cid"}});
    advance(0.1);
    EXPECT_EQ(seen(), "");
    get<AddFriendByName>().execute("Dan", note());
    advance(0.01);
    // The list with Dan overtakes the answer to Ann's request. She is told "Dan!" once, and not
    // that he was asked, while her callback still gets its "accepted".
    load({"Ben", "Dan"});
    say({{"route", "sendFriendRequestResult"}, {"error", ""}, {"name", "Dan"}});
    EXPECT_EQ(seen(), "Dan! accepted ") << "who had asked before";
    EXPECT_EQ(add("Eve", ""), "asked Eve accepted ");
    // For Eve the answer came first, so she was reported as asked. A list without her tells
    // nothing, and of the two that have her just the first brings "Eve!".
    load({"Ben", "Dan"});
    EXPECT_EQ(seen(), "");
    load({"Ben", "Dan", "Eve"});
    load({"Ben", "Dan", "Eve"});
    EXPECT_EQ(seen(), "Eve! ") << "who asks in the same moment";
}

TEST_F(FriendsTest, MayBeAnsweredLater) {
    const json::array requests = {{{"userId", "Ben"}, {"userName", "Ben"}}};
    load({}, requests);
    EXPECT_EQ(seen(), "Ben? ");
    server.heard();
    // Going back settles nothing: no answer is sent, and the request stays open. The same list
    // doesn't raise it again by itself, but askAgain does.
    answer(WindowResult::CANCELLED);  // by the key for going back
    EXPECT_EQ(server.heard(), "");
    load({}, requests);
    EXPECT_EQ(seen(), "") << "after a break of the line";
    get<FriendRequestsDisplay>().askAgain();
    EXPECT_EQ(seen(), "Ben? ");
    answer(WindowResult::CONFIRMED);
    EXPECT_EQ(server.heard(), "handleFriendRequest ");
}

TEST_F(FriendsTest, ComeAndGoWithTheServersWord) {
    load({"Ben", "Cid"});
    auto& friends = get<UserFriendsModel>();
    // Two people are online, but Dan isn't a friend yet, so the count is 1.
    say({{"route", "onlineStatus"}, {"Ben", "1"}, {"Dan", "1"}});
    EXPECT_EQ(friends.getOnlineCount(), 1);
    server.heard();
    get<FriendsOnlineStatusModel>().updateAll({"Ben"});
    advance(0.1);
    EXPECT_EQ(server.heard(), "") << "that is known";
    load({"Cid", "Dan"});
    EXPECT_EQ(friends.ids(), (std::vector<std::string>{"Cid", "Dan"}));
    // Another account starts with no friends, and with ready taken back, so that an empty list can
    // be told from one that hasn't arrived.
    get<User>().setup(DEVICE_LOGIN);
    EXPECT_TRUE(friends.all().empty());
    EXPECT_FALSE(friends.ready());
}

TEST_F(FriendsTest, PeopleMetLatelyAreKeptTheLastOneFirst) {
    auto& players = get<RecentPlayersModel>();
    // An amount of 0 sets no limit, while 1 gives the person met last.
    const auto names = [&](std::size_t amount = 0) {
        std::string names;
        for (const auto& each : players.getPlayersAsFriends(amount)) names += each->name + " ";
        return names;
    };
    EXPECT_EQ(names(), "");
    load({"Eve"});
    // Meeting Ben again moves him to the front instead of listing him twice. Eve is left out as a
    // friend, and "__ai" doesn't appear either, which leaves Ben and Cid.
    for (const char* name : {"Ben", "Cid", "Eve", "Ben", "__ai"}) {
        advance(1);
        players.add(name, name);
    }
    EXPECT_EQ(names(), "Ben Cid ");
    EXPECT_EQ(names(1), "Ben ");
    // With Ben, the 49 new names fill the 50 places. Cid, who was met before Ben's second time,
    // drops out, and Ben is now the last.
    for (int i = 0; i < 49; ++i) players.add(std::to_string(i), "x");
    EXPECT_EQ(players.getPlayersAsFriends().size(), 50u);
    EXPECT_EQ(players.getPlayersAsFriends().back()->name, "Ben");
}

}  // namespace
}  // namespace quill

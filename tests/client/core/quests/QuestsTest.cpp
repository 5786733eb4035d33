/*
 * Tests how the client keeps its quests in step with the server. Messages travel over a simulated
 * "meta" socket: say() and tell() play the server, and heard() returns what the client sent.
 * UserQuestsModel holds the list and decides when it is stale, and QuestUpdateReceiver is started
 * beside it for the updates and completions that are pushed. Quests are neither kept nor asked for
 * until the lesson step set by learnOfQuests() is done, so most tests call that first.
 */
#include <gtest/gtest.h>

#include "client/controller/StateController.h"
#include "client/controller/StateMap.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/core/quests/UserQuestsModel.h"
#include "client/core/rewards/RewardEvent.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/sockets/SocketService.h"
#include "rules/play/tutorial/NuxModel.h"
#include "tests/support/Client.h"
#include "tests/support/SocketServer.h"

namespace quill {
class QuestUpdateReceiver;
}  // namespace quill

namespace quill {
namespace {
struct QuestCompletePopupView : test::PlainView {};
struct AnyScreen : test::PlainView {
    // Reports itself as loaded at once, so the start screen does not hold up the tests.
    void postConstruct() { load(); }
};
}  // namespace
// The unnamed namespace is closed for these two lines, so INJECTABLE expands in quill itself.
INJECTABLE(QuestCompletePopupView)
INJECTABLE(AnyScreen)
namespace {

class QuestsTest : public testing::Test {
protected:
    // The screen and the popup are registered before anything can ask for them, and the socket is
    // set up before the receivers start. After one second the server accepts the login. The last
    // line throws away what the client sent during all this, so a test begins with an empty
    // record.
    QuestsTest() {
        client.openStorage();
        client.get<Auth>().saveId("ann");
        // The wall clock is divided by 1000 because the creation date is kept in seconds. The
        // account is thus new as the test begins.
        client.get<Auth>().saveDateCreated(double(client.clock.wallTime()) / 1000);
        client.get<WindowController>().add<QuestCompletePopupView>();
        client.get<StateMap>().add<AnyScreen>(States::START_SCREEN);
        client.get<StateController>().goToState(States::START_SCREEN);
        client.get<SocketService>().addServer("meta", "127.0.0.1", {80});
        client.get<SocketService>().startConnection("meta");
        client.start<UserQuestsModel>();
        client.start<QuestUpdateReceiver>();
        client.advance(1);
        say({{"route", "authenticated"}});
        server.heard();
    }
    void learnOfQuests() { client.get<NuxModel>().complete("Track_ShowQuestsPopup"); }
    // advance(0) delivers the message, so its effects can be checked right after the call.
    void say(const json::object& message) {
        server.say(message);
        client.advance(0);
    }
    // Leaves nextQuestTime out when next is 0, which is how a list without an announced next quest
    // looks.
    void tell(json::array list, double next = 0) {
        json::object message = {{"route", "updateQuests"}, {"quests", std::move(list)}};
        if (next > 0) message["nextQuestTime"] = next;
        say(message);
    }
    // Lets requests that are already due go out before the server's record is read and emptied.
    std::string heard() {
        client.advance(0);
        return server.heard();
    }

    // The order of these members matters: the server is built on the client's network, and the
    // model comes out of the client. All three exist before the constructor body runs.
    test::Client client;
    test::SocketServer server{client.network, 80};
    UserQuestsModel& quests = client.get<UserQuestsModel>();
};

TEST_F(QuestsTest, AreAskedForAfterTheLessonsAndWhenTheyAreStale) {
    bool isAnswered = false;
    // Before the lesson is done, load() answers immediately and asks nothing, so a caller is not
    // kept waiting for quests that cannot come.
    quests.load([&](bool) { isAnswered = true; });
    EXPECT_TRUE(isAnswered);
    tell({{{"name", "win"}}});
    EXPECT_EQ(quests.getQuestCount(), 0);
    EXPECT_EQ(heard(), "");
    learnOfQuests();
    quests.checkCache();
    EXPECT_EQ(heard(), "getQuests ");
    // The higher priority comes first, whatever the order in the message. The 30 is the number of
    // seconds until the next quest, so the list is stale after 31.
    tell({{{"name", "low"}, {"priority", 1}}, {{"name", "high"}, {"priority", 3}}}, 30);
    EXPECT_EQ(quests.all()[0]->name, "high");
    EXPECT_TRUE(quests.isLoaded());
    client.advance(31);
    EXPECT_FALSE(quests.isLoaded()) << "another one has come";
    tell({{{"name", "low"}}});
    EXPECT_TRUE(quests.isLoaded());
    say({{"route", "authenticated"}});
    EXPECT_FALSE(quests.isLoaded()) << "nobody has told what was done during a break";
}

TEST_F(QuestsTest, ProgressGoesToTheQuestWhoseNextStepItIs) {
    learnOfQuests();
    tell({{{"name", "win"}, {"quantityComplete", 2}}, {{"name", "win"}, {"quantityComplete", 3}}});
    const auto counts = [&] {
        return std::pair(quests.all()[0]->quantityComplete, quests.all()[1]->quantityComplete);
    };
    // Two quests share a name, so the count has to pick one. A count of 3 is the next step from 2
    // and goes to the first quest. For 9 neither fits, since none stands at 8; the second takes
    // it.
    say({{"route", "questUpdate"}, {"name", "win"}, {"quantityComplete", 3}});
    EXPECT_EQ(counts(), std::pair(3, 3));
    say({{"route", "questUpdate"}, {"name", "win"}, {"quantityComplete", 9}});
    EXPECT_EQ(counts(), std::pair(3, 9));
}

TEST_F(QuestsTest, WhatThePlayerHasSeenIsNoLongerNew) {
    learnOfQuests();
    const json::array list = {{{"name", "win"}, {"displayAsNew", true}}};
    tell(list);
    EXPECT_TRUE(quests.all()[0]->displayAsNew);
    // The mark outlasts the same list being sent again, although the server still says
    // displayAsNew. It is dropped once a list arrives without the quest, so a later return counts
    // as new.
    quests.markSeen(*quests.all()[0]);
    tell(list);
    EXPECT_FALSE(quests.all()[0]->displayAsNew);
    tell({});
    tell(list);
    EXPECT_TRUE(quests.all()[0]->displayAsNew) << "it has come again";
}

TEST_F(QuestsTest, EachIsCelebratedOnceHoweverOftenTheServerTells) {
    int seen = 0, windows = 0;
    client.listen(RewardEvent::SHOWN, [&] { ++seen; });
    client.listen(WindowEvent::WAS_SHOWN, [&] { ++windows; });
    const auto complete = [&](const char* key) {
        say({{"route", "questComplete"}, {"name", "win"}, {"_key", key}});
    };
    complete("a");
    // The repeated key opens no second window but sends SHOWN again, so the server can be told
    // once more.
    complete("a");
    EXPECT_EQ(windows, 1);
    EXPECT_EQ(seen, 2) << "the server hadn't heard it";
    complete("b");
    // While the first window is open, the repeats of "b" are merged: closing it leads to one more
    // window and one more SHOWN, which makes 2 and 3.
    complete("b");
    EXPECT_EQ(seen, 2) << "it waits for the first window to close";
    client.get<WindowController>().hideWindow("QuestCompletePopupView");
    client.advance(1);
    EXPECT_EQ(windows, 2);
    EXPECT_EQ(seen, 3);
}

}  // namespace
}  // namespace quill

/*
 * Checks the chat between a player and a server that the test plays itself. Outgoing messages wait
 * in a queue, one under way at a time, and stay pending until the server confirms them; incoming
 * ones are confirmed, stored once and counted as unread. Both depend on who is logged in, so some
 * tests switch the user halfway. The helpers write or say something and then advance the clock, as
 * messages need time to cross the line.
 */
#include <gtest/gtest.h>

#include "client/core/account/User.h"
#include "client/core/chat/ChatLine.h"
#include "client/core/chat/UserChatModel.h"
#include "client/core/friends/UserFriendsModel.h"
#include "client/framework/sockets/SocketService.h"
#include "tests/client/core/account/AccountClient.h"
#include "tests/support/SocketServer.h"

namespace quill {
namespace {

/// Ann, who has a line to "chat".
struct ChatTest : testing::Test, AccountClient {
    // The login and the server's address come before the connection starts, and the receiver is
    // there before the server speaks. The last call empties the server's record, so that a test
    // hears only what it causes.
    ChatTest() {
        get<User>().setup(ANNS_LOGIN);
        get<SocketService>().addServer("chat", "127.0.0.1", {8080});
        get<SocketService>().setKeepAliveStrategy("chat", 1000, 10);
        get<SocketService>().startConnection("chat");
        start<UserChatReceiver>();
        advance(0.1);
        server.say({{"route", "authenticated"}});
        advance(0.1);
        server.heard();
    }
    void write(const char* text) {
        get<SendChatMessage>().execute(text, "ben");
        advance(0.1);
    }
    void say(const json::object& message) {
        server.say(message);
        advance(0.1);
    }
    // Answers the message the server heard last, so one must have arrived before; without a guid
    // this throws.
    void confirm() {
        say({{"route", "confirmChatMessageSent"},
             {"guid", server.lastMessage.at("guid")},
             {"targetUser", "ben"}});
    }
    // The guid is the text as well, so that shown() tells which messages were kept.
    void receive(const char* from, const char* guid) {
        say({{"route", "newChatMessage"},
             {"theMessage", {{"sender", from}, {"guid", guid}, {"message", guid}}}});
    }
    // A question mark follows a message that is still pending.
    std::string shown(const char* with = "ben") {
        std::string lines;
        for (const auto& message : chats.getMessagesWithFriend(with)) {
            lines += message->message + (message->pending ? "? " : " ");
        }
        return lines;
    }

    test::SocketServer server{network, 8080};
    UserChatModel& chats = get<UserChatModel>();
};

TEST_F(ChatTest, SendsOneMessageAfterTheOtherUntilEachIsConfirmed) {
    for (const char* text : {"a", "b"}) write(text);
    EXPECT_EQ(shown(), "a? b? ");
    EXPECT_EQ(server.heard(), "sendChatMessage ");
    // Thirteen seconds without an answer bring the first message once more, not the second, which
    // has to wait for the confirmation.
    for (int i = 0; i < 13; ++i) advance(1);
    EXPECT_EQ(server.heard(), "sendChatMessage ");
    EXPECT_EQ(server.lastMessage["message"], "a");
    confirm();
    EXPECT_EQ(server.heard(), "sendChatMessage ");
    EXPECT_EQ(server.lastMessage["message"], "b");
    EXPECT_EQ(shown(), "a b? ");
}

TEST_F(ChatTest, KeepsWhatWaitsForItsWriter) {
    write("a");
    get<User>().setup(DEVICE_LOGIN);
    EXPECT_EQ(shown(), "");
    // Ann's message would be due again in this time; whatever is heard is thrown away before the
    // other player writes.
    for (int i = 0; i < 13; ++i) advance(1);
    server.heard();
    write("b");
    // This frees the line for the next message, but "a" must not follow, as another player is
    // logged in.
    confirm();
    EXPECT_EQ(server.lastMessage["message"], "b");
    get<User>().setup(ANNS_LOGIN);
    server.heard();
    say({{"route", "allChats"},
         {"userId", "ann"},
         {"chats", {{"ben", {{{"sender", "ben"}, {"guid", "1"}, {"message", "hi"}}}}}}});
    // The server's list doesn't wipe out what still waits: it goes after the messages that came,
    // and is sent again.
    EXPECT_EQ(shown(), "hi a? ");
    advance(0.1);
    EXPECT_EQ(server.lastMessage["message"], "a");
}

TEST_F(ChatTest, TakesEachMessageOnceAndConfirmsEveryOne) {
    get<UserFriendsModel>().loadFriendData({{._id = "ben"}});
    // The second "1" is a repeat. It is confirmed like the others, which makes five confirmations,
    // but it is stored once.
    for (const char* guid : {"1", "1", "2"}) receive("ben", guid);
    receive("cid", "3");
    // A message by Ann herself is confirmed too and adds nothing to the unread ones.
    receive("ann", "4");
    EXPECT_EQ(server.heard(),
              "confirmMessageRecieved confirmMessageRecieved confirmMessageRecieved "
              "confirmMessageRecieved confirmMessageRecieved ");
    EXPECT_EQ(shown(), "1 2 ");
    EXPECT_EQ(chats.getUnreadCount(), 2) << "Cid is no friend";
    EXPECT_EQ(chats.getUnreadMessageCountForFriend("cid"), 1);
    get<MarkChatAsRead>().execute({"1", "2"});
    advance(0.1);
    EXPECT_EQ(chats.getUnreadCount(), 0);
    EXPECT_EQ(server.heard(), "markChatsRead ");
}

TEST_F(ChatTest, AsksForAllChatsUntilTheyCome) {
    auto& sync = get<UserChatSync>();
    sync.execute();
    for (int i = 0; i < 13; ++i) advance(1);
    // One request goes out at once and one more within the 13 seconds.
    EXPECT_EQ(server.heard(), "requestAllChats requestAllChats ");
    // An empty list is an answer as well and ends the asking.
    say({{"route", "allChats"}, {"userId", "ann"}, {"chats", json::object()}});
    EXPECT_TRUE(sync.isLoaded());
    for (int i = 0; i < 13; ++i) advance(1);
    EXPECT_EQ(server.heard(), "");
    get<User>().setup(DEVICE_LOGIN);
    get<User>().setup(ANNS_LOGIN);
    EXPECT_FALSE(sync.isLoaded()) << "they were forgotten meanwhile";
}

}  // namespace
}  // namespace quill

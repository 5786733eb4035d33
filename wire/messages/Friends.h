/*
 * Describes the messages by which friend lists, requests for friendship and chat are exchanged. A
 * struct that travels by itself carries its name in ROUTE, and where a request has a reply of its
 * own, the alias Answer ties the two types together. BOOST_DESCRIBE_STRUCT lists the fields a
 * second time so that generic code can walk them by name; a field added to a struct must be added
 * there too, or that code won't see it.
 */
#pragma once

#include "wire/Record.h"

/// Friends, and what they say to each other.
namespace wire {

// Serves both as a message of its own and as an entry of FriendList::requests. ROUTE is static and
// not among the described fields, so it is no part of an entry.
struct FriendRequested {
    static constexpr const char* ROUTE = "friendRequestReceived";
    std::string userId;
    std::string userName;
};
BOOST_DESCRIBE_STRUCT(FriendRequested, (), (userId, userName))

struct ListedFriend {
    // Described under this very name, so renaming it changes what readers of the descriptors see.
    std::string _id;  // the account
    std::string name;
    bool online = false;
    std::int32_t rank = 0;  // 0: none
    std::int32_t points_live = 0;
};
BOOST_DESCRIBE_STRUCT(ListedFriend, (), (_id, name, online, rank, points_live))

/// Also without being asked.
struct FriendList {
    static constexpr const char* ROUTE = "updateFriendsv2";
    std::vector<ListedFriend> list;
    std::vector<FriendRequested> requests;
};
BOOST_DESCRIBE_STRUCT(FriendList, (), (list, requests))

using GetFriends = Bare<"getFriends", FriendList>;

/// By account "1" or "0".
using OnlineStatus = Bare<"onlineStatus">;

struct RequestOnlineStatus {
    static constexpr const char* ROUTE = "requestOnlineStatus";
    using Answer = OnlineStatus;
    std::vector<std::string> list;
};
BOOST_DESCRIBE_STRUCT(RequestOnlineStatus, (), (list))

struct InformFriends {
    static constexpr const char* ROUTE = "informFriendsOnline";
    std::vector<std::string> list;
};
BOOST_DESCRIBE_STRUCT(InformFriends, (), (list))

// ---- Becoming friends ----

struct FriendRequestSent {
    static constexpr const char* ROUTE = "sendFriendRequestResult";
    std::string name;
    TextIfAny error;
};
BOOST_DESCRIBE_STRUCT(FriendRequestSent, (), (name, error))

struct SendFriendRequest {
    static constexpr const char* ROUTE = "sendFriendRequest";
    using Answer = FriendRequestSent;
    std::string username;
};
BOOST_DESCRIBE_STRUCT(SendFriendRequest, (), (username))

struct FriendRequestHandled {
    static constexpr const char* ROUTE = "handleFriendRequestResult";
    bool accept = false;
    std::string userName;
    TextIfAny error;
};
BOOST_DESCRIBE_STRUCT(FriendRequestHandled, (), (accept, userName, error))

struct HandleFriendRequest {
    static constexpr const char* ROUTE = "handleFriendRequest";
    using Answer = FriendRequestHandled;
    std::string userId;
    std::string userName;
    // False refuses the request, which is also what a record means that leaves this at its
    // default.
    bool accept = false;
};
BOOST_DESCRIBE_STRUCT(HandleFriendRequest, (), (userId, userName, accept))

struct FriendRemoved {
    static constexpr const char* ROUTE = "removeFriendResult";
    std::string targetId;
    TextIfAny error;
};
BOOST_DESCRIBE_STRUCT(FriendRemoved, (), (targetId, error))

struct RemoveFriend {
    static constexpr const char* ROUTE = "removeFriend";
    using Answer = FriendRemoved;
    std::string targetId;
};
BOOST_DESCRIBE_STRUCT(RemoveFriend, (), (targetId))

// ---- Chat, on a server of its own ----

struct ChatMessageSent {
    static constexpr const char* ROUTE = "confirmChatMessageSent";
    std::string guid;
    std::string targetUser;
};
BOOST_DESCRIBE_STRUCT(ChatMessageSent, (), (guid, targetUser))

/// Said until it is confirmed.
struct SendChatMessage {
    static constexpr const char* ROUTE = "sendChatMessage";
    using Answer = ChatMessageSent;
    std::string targetUser;
    // Must stay the same when the message is said again: ChatMessageSent brings back a guid, by
    // which the writer can tell what was confirmed.
    std::string guid;  // made up by the writer
    std::string message;
};
BOOST_DESCRIBE_STRUCT(SendChatMessage, (), (targetUser, guid, message))

struct ChatMessage {
    std::string sender;  // the ids of both accounts
    std::string target;
    std::string guid;
    std::string message;   // as it was typed
    double timestamp = 0;  // seconds since 1970
    bool markedAsRead = false;
};
BOOST_DESCRIBE_STRUCT(ChatMessage, (), (sender, target, guid, message, timestamp, markedAsRead))

struct NewChatMessage {
    static constexpr const char* ROUTE = "newChatMessage";
    // Wrapped in a field here, whereas AllChats holds the same type directly in its lists.
    ChatMessage theMessage;
};
BOOST_DESCRIBE_STRUCT(NewChatMessage, (), (theMessage))

struct ChatMessageReceived {
    static constexpr const char* ROUTE = "confirmMessageRecieved";
    std::string guid;
};
BOOST_DESCRIBE_STRUCT(ChatMessageReceived, (), (guid))

struct AllChats {
    static constexpr const char* ROUTE = "allChats";
    std::string userId;
    // Entries keep their own sender and target, so who wrote one can be told without the key.
    quill::OrderedMap<std::vector<ChatMessage>> chats;  // by friend
};
BOOST_DESCRIBE_STRUCT(AllChats, (), (userId, chats))

using RequestAllChats = Bare<"requestAllChats", AllChats>;

// Takes several guids at once, unlike ChatMessageReceived, and names no Answer.
struct MarkChatsRead {
    static constexpr const char* ROUTE = "markChatsRead";
    std::vector<std::string> guidList;
};
BOOST_DESCRIBE_STRUCT(MarkChatsRead, (), (guidList))

}  // namespace wire

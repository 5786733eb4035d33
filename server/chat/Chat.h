#pragma once

#include <string>

#include "platform/data/JsonFwd.h"
#include "wire/messages/Friends.h"

namespace platform {
class Clock;
}

namespace server {

class Database;
class Friends;
class Peer;
class Sockets;

/// Brings friends what they write to each other: kept first, then said until it has arrived.
class Chat {
public:
    Chat(const platform::Clock& clock, Database& database, Sockets& sockets, Friends& friends);

private:
    void take(Peer& peer, const wire::SendChatMessage& message);
    bool isWelcome(const std::string& sender, const wire::SendChatMessage& message) const;
    /// False for a repeat.
    bool keep(const std::string& sender, const wire::SendChatMessage& message);
    /// Says what hasn't arrived so far.
    void catchUp(Peer& peer) const;
    wire::AllChats allFor(Peer& peer);
    void markRead(Peer& peer, const wire::MarkChatsRead& message);
    void markDelivered(Peer& peer, const wire::ChatMessageReceived& message);

    const platform::Clock& clock_;
    Database& database_;
    Sockets& sockets_;
    Friends& friends_;
};

}  // namespace server

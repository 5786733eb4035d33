#pragma once

#include <deque>
#include <functional>
#include <string>
#include <unordered_map>

#include "platform/data/JsonFwd.h"
#include "platform/events/Lifetime.h"
#include "server/machine/Machine.h"
#include "wire/messages/Friends.h"

namespace server {

class Database;
class Friends;
class Peer;
class Sockets;

/// Brings friends what they write to each other: kept first, then said until it has arrived.
class Chat {
public:
    Chat(const Machine& machine, Database& database, Sockets& sockets, Friends& friends);

private:
    void take(Peer& peer, const wire::SendChatMessage& message);
    bool isWelcome(const std::string& sender, const wire::SendChatMessage& message) const;
    /// False for a repeat.
    bool keep(const std::string& sender, const wire::SendChatMessage& message);
    void tellAll(Peer& peer);
    wire::AllChats allFor(const std::string& account) const;
    /// Says what hasn't arrived so far.
    void catchUp(Peer& peer);
    void markRead(Peer& peer, const wire::MarkChatsRead& message);
    void markDelivered(Peer& peer, const wire::ChatMessageReceived& message);

    /// For what takes long: each has its turn, and everybody else is heard between two of them.
    void inTurn(Peer& peer, void (Chat::*work)(Peer&));
    void awaitTurn();
    void doNext();

    const Machine& machine_;
    Database& database_;
    Sockets& sockets_;
    Friends& friends_;
    std::deque<std::function<void()>> turns_;
    /// Who is being told more than goes at once: by account the last message so far.
    std::unordered_map<std::string, std::string> behind_;
    platform::Lifetime life_;
};

}  // namespace server

#pragma once

#include <string>

#include "base/Received.h"
#include "platform/data/JsonFwd.h"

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
    void take(Peer& peer, const quill::Received& message);
    bool isWelcome(const std::string& sender, const quill::Received& message) const;
    /// False for a repeat.
    bool keep(const std::string& sender, const quill::Received& message);
    /// Says what hasn't arrived so far.
    void catchUp(Peer& peer) const;
    void sendAll(Peer& peer, const quill::Received& message);
    void markRead(Peer& peer, const quill::Received& message);

    const platform::Clock& clock_;
    Database& database_;
    Sockets& sockets_;
    Friends& friends_;
};

}  // namespace server

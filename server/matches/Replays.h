#pragma once

#include <string>

#include "base/Received.h"
#include "platform/data/JsonFwd.h"

namespace server {

class Peer;
class Rooms;
class Sockets;

/// Lets players watch their matches again.
class Replays {
public:
    Replays(Sockets& sockets, Rooms& rooms);

private:
    void list(Peer& peer, const quill::Received& message);
    void send(Peer& peer, const quill::Received& message);
    json::object describe(const std::string& matchId) const;

    Rooms& rooms_;
};

}  // namespace server

#pragma once

#include <string>

#include "platform/data/JsonFwd.h"

namespace server {

class Fields;
class Peer;
class Rooms;
class Sockets;

/// Lets players watch their matches again.
class Replays {
public:
    Replays(Sockets& sockets, Rooms& rooms);

private:
    void list(Peer& peer, const Fields& message);
    void send(Peer& peer, const Fields& message);
    json::object describe(const std::string& matchId) const;

    Rooms& rooms_;
};

}  // namespace server

/*
 * Registers handlers for the replay list and for single replays when constructed, and serves both
 * from the Rooms it refers to.
 */
#pragma once

#include <string>

#include "wire/messages/Replays.h"

namespace server {

class Peer;
class Rooms;
class Sockets;

/// Lets players watch their matches again.
class Replays {
public:
    Replays(Sockets& sockets, Rooms& rooms);

private:
    wire::ReplayList list(Peer& peer);
    void send(Peer& peer, const wire::GetReplay& wish);
    wire::Replay describe(const std::string& matchId, const std::string& viewer) const;

    Rooms& rooms_;
};

}  // namespace server

#pragma once

#include <map>
#include <string>

#include "server/api/Api.h"

namespace server {

class Fields;
class Peer;
class Rooms;
class Sockets;

/// What a client is told when a session begins: the matches that wait for the player, their level,
/// and what they own.
class SessionData {
public:
    SessionData(Api& api, Sockets& sockets, Rooms& rooms);

private:
    void getStartupData(const Call& call);
    void saveClientId(Peer& peer, const Fields& message);
    void checkClientId(Peer& peer, const Fields& message);

    Rooms& rooms_;
    /// The installation on which each account plays, as far as it has said so.
    std::map<std::string, std::string, std::less<>> clientIds_;
};

}  // namespace server

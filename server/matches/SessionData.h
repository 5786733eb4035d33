#pragma once

#include <map>
#include <string>

#include "base/Received.h"

namespace server {

class Peer;
class Rooms;
class Sockets;
class StartData;

/// Tells a client whose session begins of the matches that wait for the player, and knows on which
/// installation each of them plays.
class SessionData {
public:
    SessionData(StartData& startData, Sockets& sockets, Rooms& rooms);

private:
    void saveClientId(Peer& peer, const quill::Received& message);
    void checkClientId(Peer& peer, const quill::Received& message);

    /// The installation on which each account plays, as far as it has said so.
    std::map<std::string, std::string, std::less<>> clientIds_;
};

}  // namespace server

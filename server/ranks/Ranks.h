#pragma once

#include "base/Received.h"

namespace server {

class Peer;
class Sockets;
class StartData;

/// Each player's place on the ladder. Nobody has one yet.
class Ranks {
public:
    Ranks(Sockets& sockets, StartData& startData);

private:
    void tell(Peer& peer, const quill::Received& message);
};

}  // namespace server

#pragma once

#include <string>
#include <unordered_map>

#include "wire/messages/Session.h"

namespace server {

class Peer;
class Sockets;

/// Answers what clients say when a session begins, and knows on which installation each account
/// plays: whoever has moved on to another one begins anew when they come back.
class SessionSteps {
public:
    explicit SessionSteps(Sockets& sockets);

private:
    void saveInstallation(Peer& peer, const wire::SaveClientId& message);
    void checkInstallation(Peer& peer, const wire::CheckClientId& message);

    std::unordered_map<std::string, std::string> installations_;  // by account
};

}  // namespace server

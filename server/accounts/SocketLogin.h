#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "base/Received.h"

namespace spdlog {
class logger;
}

namespace server {

class Accounts;
class Greeting;
class Peer;
class Sockets;
class Tokens;

/// Logs players in on the socket servers, by the token that the API gave them. An account plays on
/// one device at a time.
class SocketLogin {
public:
    SocketLogin(Sockets& sockets, Accounts& accounts, Tokens& tokens, Greeting& greeting,
                spdlog::logger& log);

private:
    void logIn(Peer& peer, const quill::Received& message);
    void logOut(Peer& peer, const quill::Received& message);
    /// Whether another run of the client has taken the account over since this one played it.
    bool isReplaced(const std::string& account, const std::string& clientId);
    void logOutOtherDevices(const Peer& newest);

    Sockets& sockets_;
    Tokens& tokens_;
    Greeting& greeting_;
    spdlog::logger& log_;
    // By account: the runs of the client that have played it, the latest last.
    std::unordered_map<std::string, std::vector<std::string>> runs_;
};

}  // namespace server

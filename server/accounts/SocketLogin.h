#pragma once

#include <string>

#include "wire/messages/Session.h"

namespace spdlog {
class logger;
}

namespace server {

class Accounts;
class Database;
class Greeting;
class Peer;
class Sockets;
class Tokens;

/// Logs players in on the socket servers, by the token that the API gave them. An account plays on
/// one device at a time.
class SocketLogin {
public:
    SocketLogin(Database& database, Sockets& sockets, Accounts& accounts, Tokens& tokens,
                Greeting& greeting, spdlog::logger& log);

private:
    void logIn(Peer& peer, const wire::LogIn& login);
    void logOut(Peer& peer, const wire::LogOut& message);
    /// Whether another run of the client has taken the account over since this one played it.
    bool isReplaced(const std::string& account, const std::string& clientId);
    void endOldLines(const Peer& newest);
    void logOutOtherDevices(const Peer& newest);

    Database& database_;
    Sockets& sockets_;
    Tokens& tokens_;
    Greeting& greeting_;
    spdlog::logger& log_;
};

}  // namespace server

#pragma once

namespace spdlog {
class logger;
}

namespace server {

class Accounts;
class Fields;
class Peer;
class Sockets;
class Tokens;

/// Logs players in on the socket servers, by the token that the API gave them. An account plays on
/// one device at a time.
class SocketLogin {
public:
    SocketLogin(Sockets& sockets, Accounts& accounts, Tokens& tokens, spdlog::logger& log);

private:
    void logIn(Peer& peer, const Fields& message);
    void logOut(Peer& peer, const Fields& message);
    void logOutOtherDevices(const Peer& newest);
    void welcome(Peer& peer);

    Sockets& sockets_;
    Accounts& accounts_;
    Tokens& tokens_;
    spdlog::logger& log_;
};

}  // namespace server

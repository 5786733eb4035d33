#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "framework/remote/socket/MessageCodec.h"
#include "platform/data/Bytes.h"
#include "platform/data/JsonFwd.h"
#include "platform/events/Lifetime.h"
#include "platform/net/Connection.h"
#include "server/Machine.h"

namespace server {

/// One client's connection to one of the socket servers. Whatever the client does wrong costs it
/// this connection and nobody else anything.
class Peer : public std::enable_shared_from_this<Peer> {
public:
    struct Listener {
        /// The text of a message, as the client wrote it.
        std::function<void(Peer&, const std::string&)> message;
        std::function<void(Peer&)> gone;
    };

    Peer(const Machine& machine, std::string serverName,
         std::unique_ptr<platform::Connection> connection, const Listener& listener);
    void start();

    const std::string& serverName() const { return serverName_; }
    /// Empty as long as nobody has logged in here.
    const std::string& account() const { return account_; }
    /// Which run of the client this is; its other connections say the same.
    const std::string& clientId() const { return clientId_; }
    void logIn(std::string account, std::string clientId);
    void logOut() { account_.clear(); }

    void send(std::string_view route);
    void send(std::string_view route, json::object message);

    /// Cuts the connection, and says why in the log.
    void end(std::string_view reason);
    /// To be called about once a second.
    void endWhenLate();

private:
    void listen();
    void receive(platform::BytesView bytes);
    void handleFrames();
    void handle(const platform::Bytes& payload);
    void rest(double seconds);
    void write(platform::BytesView frame);

    const Machine& machine_;
    std::string serverName_;
    std::string name_;
    std::unique_ptr<platform::Connection> connection_;
    const Listener& listener_;
    client::FrameReader frames_;
    std::string account_;
    std::string clientId_;
    /// What its messages have cost since it last rested, in bytes.
    double cost_ = 0;
    double heardAt_;
    double frameBeganAt_;
    platform::Lifetime life_;
};

}  // namespace server

#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

#include "platform/data/Bytes.h"
#include "platform/data/JsonFwd.h"
#include "platform/events/Lifetime.h"
#include "platform/net/Connection.h"
#include "server/machine/Guests.h"
#include "server/machine/Machine.h"
#include "server/machine/Workers.h"
#include "server/sockets/Message.h"
#include "wire/MessageCodec.h"

namespace server {

/// One client's connection to one of the socket servers. Whatever the client does wrong costs it
/// this connection and nobody else anything.
class Peer : public std::enable_shared_from_this<Peer> {
public:
    /// What it needs of the server.
    struct Host {
        const Machine& machine;
        Workers& workers;
        std::function<void(Peer&, const Message&)> message;
        std::function<void(Peer&)> gone;
        /// An account is no longer logged in on a connection.
        std::function<void(const std::string& account)> left;
        Guests& guests;
        /// Bytes of messages that haven't come whole yet, of all peers together.
        std::size_t unfinished = 0;
        /// Bytes that clients have yet to read, of all peers together.
        std::size_t unread = 0;
        /// How many have come so far.
        std::uint64_t count = 0;
        /// Who is logged in, by account.
        std::unordered_multimap<std::string, Peer*> players = {};
    };

    Peer(Host& host, std::string serverName, std::unique_ptr<platform::Connection> connection);
    ~Peer();
    Peer(const Peer&) = delete;
    Peer& operator=(const Peer&) = delete;
    /// Hears what the client says from now on.
    void listen();

    /// Later ones have higher numbers.
    std::uint64_t number() const { return number_; }
    const std::string& serverName() const { return serverName_; }
    /// Empty as long as nobody has logged in here.
    const std::string& account() const { return account_; }
    /// Which run of the client this is; its other connections say the same.
    const std::string& clientId() const { return clientId_; }
    /// With what it has logged in.
    const std::string& token() const { return token_; }
    void logIn(std::string account, std::string clientId, std::string token);
    void logOut();

    /// What is sent while a request is handled names it by its "requestId".
    void send(std::string_view route);
    void send(std::string_view route, json::object message);
    template <wire::IsMessage Message>
    void send(Message message) {
        send(Message::ROUTE, wire::write(std::move(message)));
    }
    void beginAnswer(std::string requestId) { requestId_ = std::move(requestId); }
    void endAnswer() { requestId_.clear(); }
    /// Gives back a message that came too early. The client sends it again once it is logged in.
    void refuse(const Message& message);

    /// Where the client is.
    const std::string& address() const { return address_; }
    /// Makes the client wait for what takes the server long, so that nobody else does.
    void charge(double seconds);
    /// Cuts the connection, and says why in the log.
    void end(std::string_view reason);
    /// To be called about once a second.
    void endWhenLate();

private:
    double now() const;
    void receive(platform::BytesView bytes);
    void handleFrames();
    void handleWholeOnes();
    void countUnfinished();
    void countUnread();
    bool isStranger() const { return account_.empty(); }
    Guest guest() const;
    void handle(const platform::Bytes& payload);
    void take(const platform::Result<Message>& message);
    void write(platform::BytesView frame);

    /// Hears nothing until it is awake again.
    void sleep();
    void wake();
    void sleepFor(double seconds);
    /// Sleeps while another thread works, and then does what that has returned.
    void sleepDuring(Workers::Job job);

    Host& host_;
    const std::uint64_t number_;
    std::string serverName_;
    std::unique_ptr<platform::Connection> connection_;
    std::string address_;
    quill::FrameReader frames_;
    std::string account_;
    std::string clientId_;
    std::string token_;
    std::string requestId_;
    std::size_t unfinished_ = 0;
    std::size_t unread_ = 0;
    bool isAwake_ = true;
    /// One message is heard after each wait, whatever others at the same address do.
    bool hasTurn_ = false;
    bool isNew_ = true;  // until it has said something
    /// What its last message has cost, in seconds, and what it has paid for the next one.
    double cost_;
    double deposit_ = 0;
    double heardAt_;
    double readAt_;  // by the client
    double frameBeganAt_;
    platform::Lifetime life_;
};

}  // namespace server

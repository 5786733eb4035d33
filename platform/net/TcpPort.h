/*
 * A listening port that accepts connections on the network loop and passes them to a callback.
 * open() reports failures as a result, while the constructor expects an acceptor that already
 * listens and doesn't block.
 */
#pragma once

#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/steady_timer.hpp>
#include <functional>
#include <memory>
#include <vector>

#include "platform/events/Lifetime.h"
#include "platform/net/Network.h"

namespace platform {

struct NetworkLoop;

/// An open port of the real network.
class TcpPort : public Listening {
public:
    using Accepted = std::function<void(std::unique_ptr<Connection>)>;

    static Result<std::unique_ptr<Listening>> open(std::shared_ptr<NetworkLoop> loop,
                                                   const std::string& address, std::uint16_t port,
                                                   Accepted accepted);

    TcpPort(std::shared_ptr<NetworkLoop> loop, boost::asio::ip::tcp::acceptor acceptor,
            Accepted accepted);

    std::uint16_t port() const override { return port_; }

private:
    void acceptNext();
    /// The first and those behind it.
    std::vector<std::unique_ptr<Connection>> takeWaiting(boost::asio::ip::tcp::socket first);
    void pause(const boost::system::error_code& reason);

    // Stands before the acceptor and the timer, which use its io to their end: members are
    // destroyed in reverse order.
    std::shared_ptr<NetworkLoop> loop_;
    boost::asio::ip::tcp::acceptor acceptor_;
    boost::asio::steady_timer timer_;
    // Shared, since its call may close the port.
    std::shared_ptr<const Accepted> accepted_;
    std::uint16_t port_;
    // True from the first failed accept to the next one that succeeds.
    bool pausing_ = false;
    Lifetime life_;
};

}  // namespace platform

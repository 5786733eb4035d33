#pragma once

#include <boost/asio/ip/tcp.hpp>
#include <memory>
#include <string>

#include "platform/events/Lifetime.h"
#include "platform/net/Connection.h"

namespace platform {

struct NetworkLoop;
class TcpConnector;

/// A connection of the real network.
class TcpConnection : public Connection {
public:
    TcpConnection(std::shared_ptr<NetworkLoop> loop, const std::string& host, std::uint16_t port,
                  ConnectionListener listener);
    /// One that has come through a port of ours.
    TcpConnection(std::shared_ptr<NetworkLoop> loop, boost::asio::ip::tcp::socket socket);
    ~TcpConnection() override;

    void listen(ConnectionListener listener) override;
    void write(BytesView bytes) override;
    void close() override;
    bool isConnected() const override { return connected_; }
    std::size_t unsent() const override { return queue_.size() - sent_; }
    std::string peer() const override { return peer_; }

private:
    using Socket = boost::asio::ip::tcp::socket;

    void open(Socket socket);
    void awaitBytes();
    void read();
    /// Sends what the socket takes now, and returns how much that was.
    std::size_t send(BytesView bytes);
    void awaitRoom();
    void sendQueue();
    void end(const boost::system::error_code& reason);

    // First, since the socket needs it to the end.
    std::shared_ptr<NetworkLoop> loop_;
    Socket socket_;
    std::unique_ptr<TcpConnector> connector_;
    // Shared, since a notice may replace it while it runs.
    std::shared_ptr<const ConnectionListener> listener_;
    std::string peer_;
    bool connected_ = false;
    bool awaitingBytes_ = false;
    // What waits for the socket, from `sent_` on.
    Bytes queue_;
    std::size_t sent_ = 0;
    Lifetime life_;
};

}  // namespace platform

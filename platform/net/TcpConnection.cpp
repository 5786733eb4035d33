#include "platform/net/TcpConnection.h"

#include <sys/socket.h>

#include <utility>

#include "platform/net/Farewell.h"
#include "platform/net/NetworkLoop.h"
#include "platform/net/TcpConnector.h"

namespace platform {

namespace asio = boost::asio;
using boost::system::error_code;

TcpConnection::TcpConnection(std::shared_ptr<NetworkLoop> loop, const std::string& host,
                             std::uint16_t port, ConnectionListener listener)
    : loop_(std::move(loop)), socket_(loop_->io), peer_(host + ":" + std::to_string(port)) {
    listen(std::move(listener));
    connector_ = std::make_unique<TcpConnector>(*loop_, host, port, [this](Result<Socket> result) {
        connector_.reset();
        const auto hearer = listener_;
        if (!result) {
            if (hearer->closed) hearer->closed(result.error());
            return;
        }
        open(std::move(*result));
        awaitBytes();
        if (hearer->connected) hearer->connected();
    });
}

TcpConnection::TcpConnection(std::shared_ptr<NetworkLoop> loop, Socket socket)
    : loop_(std::move(loop)), socket_(loop_->io) {
    error_code error;
    const auto endpoint = socket.remote_endpoint(error);
    if (!error) peer_ = endpoint.address().to_string() + ":" + std::to_string(endpoint.port());
    open(std::move(socket));
}

TcpConnection::~TcpConnection() = default;

void TcpConnection::open(Socket socket) {
    socket_ = std::move(socket);
    connected_ = true;
}

void TcpConnection::listen(ConnectionListener listener) {
    listener_ = std::make_shared<const ConnectionListener>(std::move(listener));
    if (connected_) awaitBytes();
}

void TcpConnection::awaitBytes() {
    if (std::exchange(awaitingBytes_, true)) return;
    socket_.async_wait(Socket::wait_read, life_.guard([this](const error_code& error) {
        awaitingBytes_ = false;
        if (!error) read();
    }));
}

void TcpConnection::read() {
    const auto listener = listener_;
    // Who doesn't want the bytes still hears that the peer has closed, unless bytes come before.
    const int flags = listener->received ? 0 : MSG_PEEK;
    error_code error;
    const std::size_t size = socket_.receive(asio::buffer(loop_->buffer), flags, error);
    if (error && error != asio::error::would_block) return end(error);
    if (!error && !listener->received) return;
    awaitBytes();
    if (!error) listener->received({loop_->buffer.data(), size});
}

void TcpConnection::write(BytesView bytes) {
    if (!connected_) return;
    if (queue_.empty()) bytes.remove_prefix(send(bytes));
    if (bytes.empty()) return;
    if (queue_.empty()) awaitRoom();
    queue_ += bytes;
}

std::size_t TcpConnection::send(BytesView bytes) {
    error_code error;
    const std::size_t size = socket_.send(asio::buffer(bytes), 0, error);
    // A broken connection takes everything: reading it will tell the owner what has happened.
    return error && error != asio::error::would_block ? bytes.size() : size;
}

void TcpConnection::awaitRoom() {
    socket_.async_wait(Socket::wait_write, life_.guard([this](const error_code& error) {
        if (!error) sendQueue();
    }));
}

void TcpConnection::sendQueue() {
    sent_ += send(BytesView(queue_).substr(sent_));
    if (sent_ == queue_.size()) {
        // Gives the memory back as well, which clear() doesn't.
        Bytes().swap(queue_);
        sent_ = 0;
        return;
    }
    if (sent_ > queue_.size() / 2) {
        queue_.erase(0, sent_);
        sent_ = 0;
    }
    awaitRoom();
}

void TcpConnection::close() {
    connector_.reset();
    life_.renew();
    if (!std::exchange(connected_, false)) return;
    queue_.erase(0, std::exchange(sent_, 0));
    sayFarewell(std::move(socket_), std::exchange(queue_, {}));
}

void TcpConnection::end(const error_code& reason) {
    const auto listener = listener_;
    if (reason == asio::error::eof && unsent() > 0) {
        // The peer may have finished only its own part and still read what we owe it.
        close();
    } else {
        connected_ = false;
        error_code ignored;
        socket_.close(ignored);
    }
    if (!listener->closed) return;
    listener->closed(reason == asio::error::eof ? Error{}
                                                : Error{reason.message(), reason.value()});
}

}  // namespace platform

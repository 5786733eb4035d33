#include "platform/net/TcpConnection.h"

#include <sys/socket.h>

#include <array>
#include <boost/asio/steady_timer.hpp>
#include <chrono>
#include <utility>

#include "platform/net/NetworkLoop.h"
#include "platform/net/TcpConnector.h"

namespace platform {

namespace asio = boost::asio;
using asio::ip::tcp;
using boost::system::error_code;

namespace {

constexpr std::chrono::seconds PATIENCE{5};

/// Closes a connection that its owner has left: sends the rest, then waits for the peer to close as
/// well, since closing earlier could destroy what is still on its way. A peer that does neither
/// read nor close is left after some seconds.
class Farewell : public std::enable_shared_from_this<Farewell> {
public:
    Farewell(tcp::socket socket, Bytes rest)
        : socket_(std::move(socket)), timer_(socket_.get_executor()), rest_(std::move(rest)) {}

    void start() {
        limitTime();
        send();
    }

private:
    void send() {
        error_code error;
        while (!error && sent_ < rest_.size()) {
            const auto rest = asio::buffer(rest_.data() + sent_, rest_.size() - sent_);
            sent_ += socket_.send(rest, 0, error);
        }
        if (!error) socket_.shutdown(tcp::socket::shutdown_send, error);
        if (!error) return drain();
        continueAfter(error, tcp::socket::wait_write, &Farewell::send);
    }

    void drain() {
        // Nothing is written there: the flag throws away what has come, however much it is.
        static std::array<char, 1 << 20> unwanted;
        error_code error;
        socket_.receive(asio::buffer(unwanted), MSG_TRUNC, error);
        continueAfter(error, tcp::socket::wait_read, &Farewell::drain);
    }

    void continueAfter(const error_code& error, tcp::socket::wait_type wait,
                       void (Farewell::*step)()) {
        if (error && error != asio::error::would_block) return end();
        socket_.async_wait(wait, [self = shared_from_this(), step](const error_code& failure) {
            if (!failure) (self.get()->*step)();
        });
    }

    void limitTime() {
        timer_.expires_after(PATIENCE);
        timer_.async_wait([self = shared_from_this(), sent = sent_](const error_code& error) {
            if (error) return;
            if (self->sent_ == sent) return self->end();
            self->limitTime();
        });
    }

    void end() {
        timer_.cancel();
        error_code ignored;
        socket_.close(ignored);
    }

    tcp::socket socket_;
    asio::steady_timer timer_;
    Bytes rest_;
    std::size_t sent_ = 0;
};

}  // namespace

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
    std::make_shared<Farewell>(std::move(socket_), std::exchange(queue_, {}))->start();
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

#include "platform/net/TcpConnector.h"

#include <chrono>
#include <utility>

#include "platform/net/NetworkLoop.h"

namespace platform {

using boost::system::error_code;

namespace {

// After this time the next address has its turn: some lines swallow one kind of address silently.
constexpr std::chrono::seconds PATIENCE{3};

// While no server runs on this machine, the system may lend its port to the very connection that
// looks for it, which then reaches itself.
bool isItsOwnPeer(const boost::asio::ip::tcp::socket& socket) {
    error_code error;
    const auto peer = socket.remote_endpoint(error);
    return !error && peer == socket.local_endpoint(error);
}

}  // namespace

TcpConnector::TcpConnector(NetworkLoop& loop, const std::string& host, std::uint16_t port,
                           Callback callback)
    : socket_(loop.io), timer_(loop.io), callback_(std::move(callback)) {
    lookUp(loop, host, port, life_.guard([this](const Result<Endpoints>& found) {
        if (!found) return finish(found.error());
        endpoints_ = *found;
        tryNext(boost::asio::error::host_not_found);
    }));
}

void TcpConnector::tryNext(const error_code& lastError) {
    if (next_ == endpoints_.size()) return finish(Error{lastError.message(), lastError.value()});
    const auto& endpoint = endpoints_[next_++];
    error_code failure;
    socket_.close(failure);
    // Where this fails, async_connect() tries again and tells the error.
    socket_.open(endpoint.protocol(), failure);
    if (!failure) {
        prepareSocket(socket_);
        shareOwnPort(socket_.native_handle());
    }
    socket_.async_connect(endpoint, life_.guard([this](const error_code& error) {
        timer_.cancel();
        if (error) return tryNext(error);
        if (isItsOwnPeer(socket_)) return tryNext(boost::asio::error::connection_refused);
        finish(std::move(socket_));
    }));
    if (next_ < endpoints_.size()) limitTime();
}

void TcpConnector::limitTime() {
    timer_.expires_after(PATIENCE);
    timer_.async_wait(life_.guard([this, attempt = next_](const error_code& error) {
        error_code ignored;
        if (!error && attempt == next_) socket_.close(ignored);
    }));
}

void TcpConnector::finish(Result<boost::asio::ip::tcp::socket> result) {
    const auto callback = std::move(callback_);
    callback(std::move(result));
}

}  // namespace platform

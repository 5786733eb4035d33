#include "platform/net/TcpConnector.h"

#include <chrono>
#include <utility>

#include "platform/net/NetworkLoop.h"

namespace platform {

using boost::system::error_code;

namespace {

// After this time the next address has its turn: some lines swallow one kind of address silently.
constexpr std::chrono::seconds PATIENCE{3};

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
    if (!failure) prepareSocket(socket_);
    socket_.async_connect(endpoint, life_.guard([this](const error_code& error) {
        timer_.cancel();
        if (error) return tryNext(error);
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

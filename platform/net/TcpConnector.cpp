#include "platform/net/TcpConnector.h"

#include <netdb.h>

#include <boost/asio/post.hpp>
#include <chrono>
#include <cstring>
#include <system_error>
#include <thread>
#include <utility>

#include "platform/net/NetworkLoop.h"

namespace platform {

namespace asio = boost::asio;
using asio::ip::tcp;
using boost::system::error_code;

namespace {

// After this time the next address has its turn: some lines swallow one kind of address silently.
constexpr std::chrono::seconds PATIENCE{3};

// While no server runs on this machine, the system may lend its port to the very connection that
// looks for it, which then reaches itself.
bool isItsOwnPeer(const tcp::socket& socket) {
    error_code error;
    const auto peer = socket.remote_endpoint(error);
    return !error && peer == socket.local_endpoint(error);
}

using Endpoints = std::vector<tcp::endpoint>;

Result<Endpoints> askSystem(const std::string& host, std::uint16_t port) {
    const addrinfo hints{.ai_family = AF_UNSPEC, .ai_socktype = SOCK_STREAM};
    addrinfo* found = nullptr;
    const int error = getaddrinfo(host.c_str(), std::to_string(port).c_str(), &hints, &found);
    if (error != 0) return Error{"Unknown host " + host + ": " + gai_strerror(error), error};
    Endpoints endpoints;
    for (const addrinfo* entry = found; entry; entry = entry->ai_next) {
        tcp::endpoint& endpoint = endpoints.emplace_back();
        endpoint.resize(entry->ai_addrlen);
        std::memcpy(endpoint.data(), entry->ai_addr, entry->ai_addrlen);
    }
    freeaddrinfo(found);
    return endpoints;
}

/// Looks a host's addresses up on a thread of its own, since the system's look-up blocks, for many
/// seconds when the name servers are silent. The answer comes on the loop's thread, if that still
/// runs; the callback must hold nothing that another thread may not destroy.
void lookUp(NetworkLoop& loop, const std::string& host, std::uint16_t port,
            std::function<void(const Result<Endpoints>&)> callback) {
    const auto answer = [door = loop.door, callback](const Result<Endpoints>& result) {
        const std::lock_guard lock(door->mutex);
        if (door->io) asio::post(*door->io, [callback, result] { callback(result); });
    };
    boost::system::error_code error;
    const auto address = asio::ip::make_address(host, error);
    if (!error) return answer(Endpoints{{address, port}});
    if (host == "localhost") {
        return answer(Endpoints{{asio::ip::address_v4::loopback(), port},
                                {asio::ip::address_v6::loopback(), port}});
    }
    try {
        std::thread([=] { answer(askSystem(host, port)); }).detach();
    } catch (const std::system_error& failure) {
        answer(Error{failure.what(), failure.code().value()});
    }
}

}  // namespace

TcpConnector::TcpConnector(NetworkLoop& loop, const std::string& host, std::uint16_t port,
                           Callback callback)
    : socket_(loop.io), timer_(loop.io), callback_(std::move(callback)) {
    lookUp(loop, host, port, life_.guard([this](const Result<Endpoints>& found) {
        if (!found) return finish(found.error());
        endpoints_ = *found;
        tryNext(asio::error::host_not_found);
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
        if (isItsOwnPeer(socket_)) return tryNext(asio::error::connection_refused);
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

void TcpConnector::finish(Result<tcp::socket> result) {
    const auto callback = std::move(callback_);
    callback(std::move(result));
}

}  // namespace platform

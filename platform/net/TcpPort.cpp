/*
 * Listens on a local address and hands the connections that arrive to a callback. open() sets the
 * socket up and builds the port, whose constructor starts the first wait. When a wait succeeds,
 * the arrivals are collected, the next wait begins, and then the callback gets them one by one.
 * When a wait fails, a timer delays the next.
 */
#include "platform/net/TcpPort.h"

#include <spdlog/spdlog.h>

#include <chrono>
#include <utility>

#include "platform/net/NetworkLoop.h"
#include "platform/net/TcpConnection.h"

namespace platform {

using boost::asio::ip::tcp;
using boost::system::error_code;

namespace {

constexpr std::size_t MOST_AT_ONCE = 20;

}  // namespace

Result<std::unique_ptr<Listening>> TcpPort::open(std::shared_ptr<NetworkLoop> loop,
                                                 const std::string& address, std::uint16_t port,
                                                 Accepted accepted) {
    error_code error;
    const auto ip = boost::asio::ip::make_address(address, error);
    if (error) return Error{"Not an IP address: " + address, error.value()};
    const tcp::endpoint endpoint(ip, port);
    tcp::acceptor acceptor(loop->io);
    acceptor.open(endpoint.protocol(), error);
    if (!error) keepFromChildren(acceptor.native_handle());
    // A server that starts again gets its port at once.
    if (!error) acceptor.set_option(tcp::acceptor::reuse_address(true), error);
    if (!error) acceptor.bind(endpoint, error);
    if (!error) acceptor.listen(tcp::acceptor::max_listen_connections, error);
    // takeWaiting() needs this: on an empty queue its accept() then fails at once instead of
    // blocking the loop's thread.
    if (!error) acceptor.non_blocking(true, error);
    if (error) return Error{error.message(), error.value()};
    return std::unique_ptr<Listening>(
        std::make_unique<TcpPort>(std::move(loop), std::move(acceptor), std::move(accepted)));
}

// The number is asked of the socket, so that port 0 turns into the one that the system chose.
TcpPort::TcpPort(std::shared_ptr<NetworkLoop> loop, tcp::acceptor acceptor, Accepted accepted)
    : loop_(std::move(loop)),
      acceptor_(std::move(acceptor)),
      timer_(loop_->io),
      accepted_(std::make_shared<const Accepted>(std::move(accepted))),
      port_(acceptor_.local_endpoint().port()) {
    acceptNext();
}

void TcpPort::acceptNext() {
    acceptor_.async_accept(life_.guard([this](const error_code& error, tcp::socket socket) {
        if (error) return pause(error);
        pausing_ = false;
        auto arrivals = takeWaiting(std::move(socket));
        // Comes before the callbacks, since one of them may destroy this port; from then on no
        // member may be touched, hence the local copies below.
        acceptNext();
        const auto accepted = accepted_;
        const auto life = life_.watch();
        for (auto& arrival : arrivals) {
            if (!life.expired()) (*accepted)(std::move(arrival));
        }
    }));
}

// Whoever comes behind a crowd would else wait until all who are connected were heard, once for
// each of it.
std::vector<std::unique_ptr<Connection>> TcpPort::takeWaiting(tcp::socket first) {
    std::vector<std::unique_ptr<Connection>> arrivals;
    const auto add = [&](tcp::socket socket) {
        prepareSocket(socket);
        arrivals.push_back(std::make_unique<TcpConnection>(loop_, std::move(socket)));
    };
    add(std::move(first));
    // Of 50 waiting, the first came with the handler, 19 follow here, and 30 stay for the next
    // wait.
    while (arrivals.size() < MOST_AT_ONCE) {
        error_code isEmpty;
        tcp::socket next = acceptor_.accept(isEmpty);
        if (isEmpty) break;
        add(std::move(next));
    }
    return arrivals;
}

// Out of descriptors, most likely: who is waiting can be let in when others have gone.
void TcpPort::pause(const error_code& reason) {
    // Warns once per run of failures, since a successful accept clears the flag: two seconds of
    // failing mean about 20 tries but one line.
    if (!std::exchange(pausing_, true)) {
        spdlog::warn("Port {} takes no connections for now: {}", port_, reason.message());
    }
    timer_.expires_after(std::chrono::milliseconds(100));
    timer_.async_wait(life_.guard([this](const error_code& error) {
        if (!error) acceptNext();
    }));
}

}  // namespace platform

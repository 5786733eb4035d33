#include "platform/net/NetworkLoop.h"

#include <fcntl.h>
#include <netinet/tcp.h>
#include <sys/socket.h>

namespace platform {

namespace {

template <int NAME>
using TcpOption = boost::asio::detail::socket_option::integer<IPPROTO_TCP, NAME>;

}  // namespace

void prepareSocket(boost::asio::ip::tcp::socket& socket) {
    using Socket = boost::asio::ip::tcp::socket;
    keepFromChildren(socket.native_handle());
    // An error here means that the connection is gone already, which reading it will tell.
    boost::system::error_code ignored;
    socket.non_blocking(true, ignored);
    socket.set_option(boost::asio::ip::tcp::no_delay(true), ignored);
    // A peer whose machine or line has died is noticed after two minutes.
    socket.set_option(Socket::keep_alive(true), ignored);
    socket.set_option(TcpOption<TCP_KEEPIDLE>(60), ignored);
    socket.set_option(TcpOption<TCP_KEEPINTVL>(15), ignored);
    socket.set_option(TcpOption<TCP_KEEPCNT>(4), ignored);
}

void keepFromChildren(int descriptor) { fcntl(descriptor, F_SETFD, FD_CLOEXEC); }

void shareOwnPort(int descriptor) {
    const int on = 1;
    setsockopt(descriptor, SOL_SOCKET, SO_REUSEADDR, &on, sizeof(on));
}

}  // namespace platform

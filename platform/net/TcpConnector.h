#pragma once

#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/steady_timer.hpp>
#include <functional>
#include <string>
#include <vector>

#include "platform/data/Result.h"
#include "platform/events/Lifetime.h"

namespace platform {

struct NetworkLoop;

/// Opens a connection to a host: looks its name up and tries its addresses one after another. Its
/// end gives the attempt up.
class TcpConnector {
public:
    using Callback = std::function<void(Result<boost::asio::ip::tcp::socket>)>;

    TcpConnector(NetworkLoop& loop, const std::string& host, std::uint16_t port, Callback callback);

private:
    void tryNext(const boost::system::error_code& lastError);
    void limitTime();
    void finish(Result<boost::asio::ip::tcp::socket> result);

    boost::asio::ip::tcp::socket socket_;
    boost::asio::steady_timer timer_;
    Callback callback_;
    std::vector<boost::asio::ip::tcp::endpoint> endpoints_;
    std::size_t next_ = 0;
    Lifetime life_;
};

}  // namespace platform

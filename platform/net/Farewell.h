#pragma once

#include <boost/asio/ip/tcp.hpp>

#include "platform/data/Bytes.h"

namespace platform {

/// Closes a connection that its owner has left: sends the rest, then waits for the peer to close as
/// well, since closing earlier could destroy what is still on its way. A peer that does neither
/// read nor close is left after some seconds.
void sayFarewell(boost::asio::ip::tcp::socket socket, Bytes rest);

}  // namespace platform

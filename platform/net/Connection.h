#pragma once

#include <cstddef>
#include <functional>
#include <string>

#include "platform/data/Bytes.h"
#include "platform/data/Result.h"

namespace platform {

/// What a connection tells its owner. None of it comes inside a call to the connection or to
/// Network::connect(), only from Network::poll().
struct ConnectionListener {
    std::function<void()> connected;
    /// Without it the connection reads nothing: the bytes wait, in the end with their sender.
    std::function<void(BytesView)> received;
    /// The last notice: the peer has closed (empty text), or the error that ended or prevented the
    /// connection.
    std::function<void(const Error&)> closed;
};

/// One end of a TCP connection. Destroying it closes it and drops what is still unsent, and nothing
/// is heard of it afterwards; both may happen inside a notice.
class Connection {
public:
    virtual ~Connection() = default;

    virtual void listen(ConnectionListener listener) = 0;
    /// Queues the bytes; without a connection they are dropped.
    virtual void write(BytesView bytes) = 0;
    /// Sends what is queued, then closes, even when the connection is destroyed meanwhile. The
    /// owner gets no further notice.
    virtual void close() = 0;

    virtual bool isConnected() const = 0;
    /// Bytes that are queued because the peer doesn't read them.
    virtual std::size_t unsent() const = 0;
    virtual std::string peer() const = 0;
};

}  // namespace platform

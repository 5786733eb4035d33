#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/Inject.h"
#include "platform/data/Bytes.h"
#include "platform/events/Lifetime.h"
#include "wire/MessageCodec.h"

namespace platform {
class Clock;
class Connection;
class Network;
class Tweener;
struct ConnectionListener;
struct Error;
}  // namespace platform

namespace quill {

/// What a connection tells its owner.
class RawSocketOwner {
public:
    virtual void onOpen() = 0;
    virtual void onPayload(platform::BytesView payload) = 0;
    virtual void onPong() = 0;
    /// After every close, whoever asked for it.
    virtual void onClosed() = 0;
    /// After onClosed(), when an error was the reason.
    virtual void onIoError() = 0;

protected:
    ~RawSocketOwner() = default;
};

/// One TCP connection to a server that listens on several ports: carries frames both ways, and
/// takes the next port after every close. A part of the object that the injector builds.
class RawSocketConnection {
public:
    explicit RawSocketConnection(RawSocketOwner& owner);
    ~RawSocketConnection();

    /// Connects at once. A "ws://" before the host is dropped: this is plain TCP.
    void setup(std::string url, std::vector<std::int32_t> ports);
    /// Does nothing while connected or during a young attempt.
    void connect();
    bool isConnected() const { return state_ == State::CONNECTED; }
    /// Without a connection the payload is dropped.
    void sendBinary(platform::BytesView payload);
    /// Asks the server whether it still lives, unless it owes an answer to a question of late.
    void sendKeepAlive();
    /// An attempt that is under way goes on, and may still end in onOpen.
    void close();

private:
    enum class State { CLOSED, CONNECTING, CONNECTED };

    platform::ConnectionListener listener(bool reading);
    void onConnected();
    void onReceived(platform::BytesView bytes);
    void onEnded(const platform::Error& reason);
    void read();
    void limitReading();
    void dispatch(platform::BytesView payload);
    void socketClosed();

    RawSocketOwner& owner_;
    Inject<platform::Network> network_;
    Inject<platform::Clock> clock_;
    Inject<platform::Tweener> tweener_;
    std::string host_;
    std::vector<std::int32_t> ports_;
    std::size_t portIndex_ = 0;
    std::unique_ptr<platform::Connection> connection_;
    State state_ = State::CLOSED;
    bool reading_ = true;
    FrameReader reader_;
    // Microseconds since the start.
    std::int64_t connectingSince_ = 0;
    std::optional<std::int64_t> keepAliveSince_;
    platform::Lifetime nextRead_;
};

}  // namespace quill

#pragma once

#include <cstddef>
#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "platform/net/Connection.h"

namespace platform {

/// What is on its way inside a MemoryNetwork, in the order in which it was sent.
struct MemoryWire {
    std::deque<std::function<void()>> arrivals;
    std::size_t pieceSize = 0;
};

/// One end of a connection inside a MemoryNetwork: what has arrived there and who hears of it.
class MemoryEnd : public std::enable_shared_from_this<MemoryEnd> {
public:
    MemoryEnd(std::shared_ptr<MemoryWire> wire, std::string peerName);

    static void join(MemoryEnd& caller, MemoryEnd& called);

    void listen(ConnectionListener listener);
    void write(BytesView bytes);
    /// The owner goes; the other end first gets what was sent, or only what a socket would hold.
    void leave(bool sendAll);
    /// Ends an attempt at once; only from inside of poll().
    void fail(Error error);
    /// Ends the connection with an error, and what had not been read is lost.
    void cut();

    bool isCalling() const { return state_ == State::CALLING; }
    bool isConnected() const { return state_ == State::CONNECTED; }
    std::size_t unsent() const;
    const std::string& peerName() const { return peerName_; }

private:
    enum class State { CALLING, CONNECTED, OVER };

    void deliverLater();
    void deliver();
    void close(Error reason);
    std::size_t unread() const { return arrived_.size() - read_; }
    Bytes takePiece();

    std::shared_ptr<MemoryWire> wire_;
    std::string peerName_;
    std::weak_ptr<MemoryEnd> peer_;
    // Shared, since a notice may replace it while it runs.
    std::shared_ptr<const ConnectionListener> listener_;
    State state_ = State::CALLING;
    bool accepted_ = false;
    bool delivering_ = false;
    Bytes arrived_;
    std::size_t read_ = 0;
    std::optional<Error> ending_;
};

/// The owner's handle of an end.
class MemoryConnection : public Connection {
public:
    explicit MemoryConnection(std::shared_ptr<MemoryEnd> end) : end_(std::move(end)) {}
    ~MemoryConnection() override { end_->leave(false); }

    void listen(ConnectionListener listener) override { end_->listen(std::move(listener)); }
    void write(BytesView bytes) override { end_->write(bytes); }
    void close() override { end_->leave(true); }
    bool isConnected() const override { return end_->isConnected(); }
    std::size_t unsent() const override { return end_->unsent(); }
    std::string peer() const override { return end_->peerName(); }

private:
    std::shared_ptr<MemoryEnd> end_;
};

}  // namespace platform

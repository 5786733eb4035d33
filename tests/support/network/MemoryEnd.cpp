/*
 * Carries bytes between two ends in one process. Writing adds to the other end's buffer and queues
 * a delivery on the shared wire; each delivery gives the listener one notice and queues the next
 * if more is left. The order is fixed: connected, then the bytes, then the end.
 */
#include "tests/support/network/MemoryEnd.h"

#include <algorithm>
#include <cerrno>
#include <utility>

namespace platform {

namespace {

// What the two sockets of a real connection hold before bytes wait with their sender.
constexpr std::size_t SOCKET_BYTES = 256 << 10;

}  // namespace

MemoryEnd::MemoryEnd(std::shared_ptr<MemoryWire> wire, std::string peerName)
    : wire_(std::move(wire)), peerName_(std::move(peerName)) {}

void MemoryEnd::join(MemoryEnd& caller, MemoryEnd& called) {
    caller.peer_ = called.weak_from_this();
    called.peer_ = caller.weak_from_this();
    called.state_ = State::CONNECTED;
    caller.accepted_ = true;
    caller.deliverLater();
}

void MemoryEnd::listen(ConnectionListener listener) {
    listener_ = std::make_shared<const ConnectionListener>(std::move(listener));
    if (unread() > 0 || ending_) deliverLater();
}

void MemoryEnd::write(BytesView bytes) {
    const auto peer = peer_.lock();
    if (!isConnected() || ending_ || !peer || peer->state_ == State::OVER) return;
    peer->arrived_ += bytes;
    peer->deliverLater();
}

void MemoryEnd::leave(bool sendAll) {
    if (std::exchange(state_, State::OVER) == State::OVER) return;
    const auto peer = peer_.lock();
    if (!peer) return;
    // Cuts only what the other end hasn't read: with 1000 bytes read of 300000, 263144 stay.
    if (!sendAll)
        peer->arrived_.resize(std::min(peer->arrived_.size(), peer->read_ + SOCKET_BYTES));
    peer->close({});
}

void MemoryEnd::fail(Error error) {
    close(std::move(error));
    deliver();
}

void MemoryEnd::cut() {
    // Emptied first, as unread bytes would otherwise be delivered before the error.
    arrived_.clear();
    read_ = 0;
    close({"Connection reset by peer", ECONNRESET});
}

void MemoryEnd::close(Error reason) {
    if (state_ == State::OVER || ending_) return;
    ending_ = std::move(reason);
    deliverLater();
}

std::size_t MemoryEnd::unsent() const {
    const auto peer = peer_.lock();
    if (!isConnected() || !peer) return 0;
    // The larger value is taken first so that the unsigned difference can't wrap: 300000 unread
    // give 37856, 1000 give 0.
    return std::max(peer->unread(), SOCKET_BYTES) - SOCKET_BYTES;
}

void MemoryEnd::deliverLater() {
    if (std::exchange(delivering_, true)) return;
    wire_->arrivals.push_back([self = weak_from_this()] {
        if (const auto end = self.lock()) end->deliver();
    });
}

// One notice at a time: each of them may replace the listener or destroy the connection.
void MemoryEnd::deliver() {
    delivering_ = false;
    const auto listener = listener_;
    if (state_ == State::OVER || !listener) return;
    if (std::exchange(accepted_, false)) {
        state_ = State::CONNECTED;
        // Queued before the listener is called, so it keeps its place ahead of whatever the
        // listener sends.
        if (unread() > 0 || ending_) deliverLater();
        if (listener->connected) listener->connected();
    } else if (unread() > 0) {
        // Without a receiver the bytes stay, and the end of the connection waits behind them.
        if (!listener->received) return;
        const Bytes piece = takePiece();
        if (unread() > 0 || ending_) deliverLater();
        listener->received(piece);
    } else if (ending_) {
        state_ = State::OVER;
        if (listener->closed) listener->closed(Error(*ending_));
    }
}

Bytes MemoryEnd::takePiece() {
    if (wire_->pieceSize == 0 && read_ == 0) return std::exchange(arrived_, {});
    // With pieces of 4, ten bytes arrive as 4, 4 and 2.
    const std::size_t size =
        wire_->pieceSize == 0 ? unread() : std::min(unread(), wire_->pieceSize);
    Bytes piece = arrived_.substr(read_, size);
    read_ += size;
    if (read_ == arrived_.size()) {
        arrived_.clear();
        read_ = 0;
    }
    return piece;
}

}  // namespace platform

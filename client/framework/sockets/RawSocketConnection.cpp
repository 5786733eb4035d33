#include "client/framework/sockets/RawSocketConnection.h"

#include <utility>

#include "platform/net/Network.h"
#include "platform/tween/Clock.h"
#include "platform/tween/Tweener.h"

namespace quill {

namespace {

constexpr std::string_view PREFIX = "ws://";
constexpr std::int64_t LONGEST_ATTEMPT = 15'000'000;  // microseconds
constexpr std::int64_t KEEP_ALIVE_INTERVAL = 5'000'000;
constexpr double BETWEEN_FRAMES = 0.01;  // seconds
constexpr char PONG = 2;
// More than this waits with the server until we have caught up.
constexpr std::size_t MOST_WAITING = 2 * MAX_MESSAGE_SIZE;

}  // namespace

RawSocketConnection::RawSocketConnection(RawSocketOwner& owner) : owner_(owner) {}
RawSocketConnection::~RawSocketConnection() = default;

void RawSocketConnection::setup(std::string url, std::vector<std::int32_t> ports) {
    host_ = std::move(url);
    if (const auto prefix = host_.find(PREFIX); prefix != host_.npos) {
        host_.erase(prefix, PREFIX.size());
    }
    ports_ = std::move(ports);
    connect();
}

void RawSocketConnection::connect() {
    const std::int64_t now = clock_->microseconds();
    if (isConnected()) return;
    if (state_ == State::CONNECTING && now - connectingSince_ <= LONGEST_ATTEMPT) return;
    state_ = State::CONNECTING;
    connectingSince_ = now;
    reading_ = true;
    connection_ = network_->connect(host_, static_cast<std::uint16_t>(ports_[portIndex_]),
                                    listener(reading_));
}

platform::ConnectionListener RawSocketConnection::listener(bool reading) {
    platform::ConnectionListener listener;
    listener.connected = [this] { onConnected(); };
    if (reading) listener.received = [this](platform::BytesView bytes) { onReceived(bytes); };
    listener.closed = [this](const platform::Error& reason) { onEnded(reason); };
    return listener;
}

void RawSocketConnection::onConnected() {
    state_ = State::CONNECTED;
    keepAliveSince_.reset();
    owner_.onOpen();
    sendKeepAlive();
}

void RawSocketConnection::sendBinary(platform::BytesView payload) {
    if (isConnected()) connection_->write(encodeFrame(payload));
}

void RawSocketConnection::sendKeepAlive() {
    const std::int64_t now = clock_->microseconds();
    if (keepAliveSince_ && now - *keepAliveSince_ <= KEEP_ALIVE_INTERVAL) return;
    keepAliveSince_ = now;
    sendBinary({});
}

void RawSocketConnection::close() {
    reader_.clear();
    if (!isConnected()) return;
    connection_->close();
    socketClosed();
}

void RawSocketConnection::socketClosed() {
    state_ = State::CLOSED;
    keepAliveSince_.reset();
    reader_.clear();
    portIndex_ = (portIndex_ + 1) % ports_.size();
    owner_.onClosed();
}

void RawSocketConnection::onEnded(const platform::Error& reason) {
    const bool isError = !reason.text.empty();
    FrameReader rest = std::exchange(reader_, {});
    socketClosed();
    if (isError) owner_.onIoError();
    // The server's last words, which may say why it left, came before its close.
    while (const auto payload = rest.next()) dispatch(*payload);
}

void RawSocketConnection::onReceived(platform::BytesView bytes) {
    reader_.add(bytes);
    read();
}

// Handles one frame; the next one follows a moment later, so that many at once don't hold up the
// display.
void RawSocketConnection::read() {
    nextRead_.renew();
    if (!isConnected()) return;
    if (reader_.isOversized()) return close();
    const auto payload = reader_.next();
    limitReading();
    if (!payload) return;
    // A timer, since a message may pause all delayed calls, and the next one may end the pause.
    tweener_->timer(BETWEEN_FRAMES, nextRead_, [this] { read(); });
    dispatch(*payload);
}

void RawSocketConnection::limitReading() {
    const bool reading = reader_.waiting() <= MOST_WAITING;
    if (std::exchange(reading_, reading) != reading) connection_->listen(listener(reading));
}

void RawSocketConnection::dispatch(platform::BytesView payload) {
    if (payload.size() > 1) return owner_.onPayload(payload);
    if (payload.size() == 1 && payload[0] != PONG) return;
    keepAliveSince_.reset();
    owner_.onPong();
}

}  // namespace quill

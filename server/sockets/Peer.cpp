#include "server/sockets/Peer.h"

#include <spdlog/spdlog.h>

#include <utility>

#include "platform/data/Json.h"
#include "platform/tween/Clock.h"
#include "platform/tween/Tweener.h"

namespace server {

namespace {

constexpr double SLOWEST_FRAME_SECONDS = 30;
// The quietest of the client's connections says something every ten minutes.
constexpr double LONGEST_SILENCE_SECONDS = 15 * 60;
constexpr std::size_t MOST_UNSENT = 4 << 20;

// A client that floods the server must rest, so that its messages don't hold up those of others.
constexpr double COST_OF_MESSAGE = 2 << 10;
constexpr double COST_BEFORE_REST = 128 << 10;
constexpr double COST_PER_SECOND = 4 << 20;

}  // namespace

Peer::Peer(const Machine& machine, std::string serverName,
           std::unique_ptr<platform::Connection> connection, const Listener& listener)
    : machine_(machine),
      serverName_(std::move(serverName)),
      name_(connection->peer()),
      connection_(std::move(connection)),
      listener_(listener),
      heardAt_(machine.clock.seconds()),
      frameBeganAt_(heardAt_) {}

void Peer::start() { listen(); }

void Peer::listen() {
    connection_->listen({.received = [this](platform::BytesView bytes) { receive(bytes); },
                         .closed = [this](const platform::Error&) { listener_.gone(*this); }});
}

void Peer::logIn(std::string account, std::string clientId) {
    account_ = std::move(account);
    clientId_ = std::move(clientId);
}

void Peer::receive(platform::BytesView bytes) {
    heardAt_ = machine_.clock.seconds();
    if (frames_.waiting() == 0) frameBeganAt_ = heardAt_;
    frames_.add(bytes);
    handleFrames();
}

void Peer::handleFrames() {
    // A message may end the connection.
    const auto self = shared_from_this();
    while (connection_) {
        if (cost_ > COST_BEFORE_REST) return rest(std::exchange(cost_, 0) / COST_PER_SECOND);
        if (frames_.isOversized()) return end("announces a message beyond all limits");
        const auto payload = frames_.next();
        if (!payload) return;
        frameBeganAt_ = machine_.clock.seconds();
        cost_ += COST_OF_MESSAGE;
        handle(*payload);
    }
}

void Peer::handle(const platform::Bytes& payload) {
    if (payload.empty()) return write(client::encodeFrame({}));
    const auto text = client::decodeClientMessage(payload);
    if (!text) return end("sends rubbish: " + text.error().text);
    cost_ += double(text->size());
    listener_.message(*this, *text);
}

void Peer::rest(double seconds) {
    connection_->listen({.closed = [this](const platform::Error&) { listener_.gone(*this); }});
    machine_.tweener.after(seconds, life_, [this] {
        if (!connection_) return;
        listen();
        handleFrames();
    });
}

void Peer::send(std::string_view route) { send(route, {}); }

void Peer::send(std::string_view route, json::object message) {
    message["route"] = route;
    const auto payload = client::encodeServerMessage(platform::writeJson(message));
    if (payload.size() > client::MAX_MESSAGE_SIZE) {
        machine_.log.error("{} is too long a message for any client", route);
        return;
    }
    write(client::encodeFrame(payload));
}

void Peer::write(platform::BytesView frame) {
    if (!connection_) return;
    connection_->write(frame);
    if (connection_->unsent() > MOST_UNSENT) end("doesn't read what it is sent");
}

void Peer::end(std::string_view reason) {
    if (!connection_) return;
    machine_.log.warn("{} cuts off {}, which {}", serverName_, name_, reason);
    connection_.reset();
    listener_.gone(*this);
}

void Peer::endWhenLate() {
    const double now = machine_.clock.seconds();
    if (frames_.waiting() > 0 && now - frameBeganAt_ > SLOWEST_FRAME_SECONDS) {
        end("never finishes its message");
    } else if (now - heardAt_ > LONGEST_SILENCE_SECONDS) {
        end("is silent");
    }
}

}  // namespace server

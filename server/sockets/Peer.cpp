#include "server/sockets/Peer.h"

#include <spdlog/spdlog.h>

#include <algorithm>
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

// What is longer would hold up the others, so another thread reads and writes it.
constexpr std::size_t LONG_TEXT = 64 << 10;

// A client that floods the server has to wait, so that others get their turn.
constexpr double SECONDS_PER_MESSAGE = 0.0005;
constexpr double SECONDS_PER_BYTE = 1e-6;
constexpr double LONGEST_BURST_SECONDS = 0.03;

}  // namespace

Peer::Peer(Host& host, std::string serverName, std::unique_ptr<platform::Connection> connection)
    : host_(host),
      serverName_(std::move(serverName)),
      connection_(std::move(connection)),
      heardAt_(now()),
      frameBeganAt_(heardAt_) {}

double Peer::now() const { return host_.machine.clock.seconds(); }

void Peer::listen() {
    connection_->listen({.received = [this](platform::BytesView bytes) { receive(bytes); },
                         .closed = [this](const platform::Error&) { host_.gone(*this); }});
}

void Peer::sleep() {
    isAwake_ = false;
    connection_->listen({.closed = [this](const platform::Error&) { host_.gone(*this); }});
}

void Peer::wake() {
    isAwake_ = true;
    listen();
    handleFrames();
}

void Peer::sleepUntilItsTurn() {
    sleep();
    // All who flood the server share one allowance, so that many get no more of it than one.
    double& turn = host_.floodersQuietUntil;
    turn = std::max(turn, now()) + quietUntil_ - now();
    host_.machine.tweener.after(turn - now(), life_, [this] { wake(); });
}

void Peer::logIn(std::string account, std::string clientId) {
    account_ = std::move(account);
    clientId_ = std::move(clientId);
}

void Peer::receive(platform::BytesView bytes) {
    heardAt_ = now();
    if (frames_.waiting() == 0) frameBeganAt_ = heardAt_;
    frames_.add(bytes);
    handleFrames();
}

void Peer::handleFrames() {
    // A message may end the connection.
    const auto self = shared_from_this();
    while (connection_ && isAwake_) {
        if (quietUntil_ > now() + LONGEST_BURST_SECONDS) return sleepUntilItsTurn();
        if (frames_.isOversized()) return end("announces a message beyond all limits");
        const auto payload = frames_.next();
        if (!payload) return;
        frameBeganAt_ = now();
        handle(*payload);
    }
}

void Peer::handle(const platform::Bytes& payload) {
    quietUntil_ = std::max(quietUntil_, now()) + SECONDS_PER_MESSAGE;
    if (payload.empty()) return write(client::encodeFrame({}));
    const auto message = readMessage(payload, LONG_TEXT);
    if (message) return take(message);
    sleepDuring([this, payload]() -> std::function<void()> {
        return [this, text = readMessage(payload, client::MAX_INFLATED_SIZE)] { take(text); };
    });
}

void Peer::take(const platform::Result<Message>& message) {
    if (!message) return end("sends rubbish: " + message.error().text);
    quietUntil_ += double(message->text.size()) * SECONDS_PER_BYTE;
    host_.message(*this, *message);
}

void Peer::sleepDuring(Workers::Job job) {
    sleep();
    const auto attempt = [this, job = std::move(job)]() -> std::function<void()> {
        try {
            return job();
        } catch (const std::exception& error) {
            return [this, reason = std::string(error.what())] { end("wants too much: " + reason); };
        }
    };
    const auto work = [peer = weak_from_this(), attempt]() -> std::function<void()> {
        return [peer, finish = attempt()] {
            const auto self = peer.lock();
            if (!self || !self->connection_) return;
            self->isAwake_ = true;
            finish();
            if (self->connection_ && self->isAwake_) self->wake();
        };
    };
    if (!host_.workers.run(work)) end("comes with too much at a bad time");
}

void Peer::send(std::string_view route) { send(route, {}); }

void Peer::send(std::string_view route, json::object message) {
    write(writeMessage(route, std::move(message)));
}

void Peer::refuse(const Message& message) {
    const auto answer = [text = message.text] {
        return writeMessage("access_denied", {{"rawMessage", text}});
    };
    if (message.text.size() <= LONG_TEXT) return write(answer());
    sleepDuring([this, answer]() -> std::function<void()> {
        return [this, frame = answer()] { write(frame); };
    });
}

void Peer::write(platform::BytesView frame) {
    if (!connection_) return;
    connection_->write(frame);
    if (connection_->unsent() > MOST_UNSENT) end("doesn't read what it is sent");
}

void Peer::end(std::string_view reason) {
    if (!connection_) return;
    host_.machine.log.warn("{} cuts off {}, which {}", serverName_, connection_->peer(), reason);
    connection_.reset();
    host_.gone(*this);
}

void Peer::endWhenLate() {
    if (frames_.waiting() > 0 && now() - frameBeganAt_ > SLOWEST_FRAME_SECONDS) {
        end("never finishes its message");
    } else if (now() - heardAt_ > LONGEST_SILENCE_SECONDS) {
        end("is silent");
    }
}

}  // namespace server

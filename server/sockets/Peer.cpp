/*
 * Reads frames from one client, hands them to the host one at a time, and writes the answers. Each
 * message has a price in seconds, charged to the guest the client counts as; while that guest has
 * to wait, the peer sleeps and its frames stay in the buffer. Long texts go to a worker thread,
 * and the peer sleeps meanwhile, so messages keep their order. Each peer also keeps its share of
 * the host's totals of unfinished and unread bytes up to date. Whatever breaks a limit leads to
 * end, which drops the connection.
 */
#include "server/sockets/Peer.h"

#include <spdlog/spdlog.h>

#include <algorithm>
#include <utility>

#include "platform/data/Json.h"
#include "platform/tween/Clock.h"
#include "platform/tween/Tweener.h"
#include "wire/messages/Session.h"

namespace server {

namespace {

constexpr double SLOWEST_FRAME_SECONDS = 30;
// The quietest of the client's connections says something every ten minutes.
constexpr double LONGEST_SILENCE_SECONDS = 15 * 60;
constexpr std::size_t MOST_UNREAD = 4 << 20;
constexpr double SLOWEST_READER_SECONDS = 60;

// Who hasn't logged in has little to say.
constexpr double LONGEST_SILENCE_OF_STRANGERS = 30;
constexpr std::size_t LONGEST_FRAME_OF_STRANGERS = 64 << 10;
constexpr double LONGEST_WAIT_OF_STRANGERS = 5;

// Once the unfinished messages of all peers take so much memory, only short ones may begin.
constexpr std::size_t MOST_UNFINISHED = 256 << 20;
constexpr std::size_t LITTLE_UNFINISHED = 16 << 10;

// Once all of them have that much to read, only those may who read soon.
constexpr std::size_t MOST_UNREAD_OF_ALL = 256 << 20;
constexpr std::size_t LITTLE_UNREAD = 64 << 10;

// What is longer would hold up the others, so another thread reads and writes it.
constexpr std::size_t LONG_TEXT = 64 << 10;

// What a client has to wait for its own messages, so that others get their turn.
constexpr double SECONDS_PER_MESSAGE = 0.002;
// A text of 50,000 bytes costs 0.002 + 0.1 = 0.102 seconds, and the work of its handler comes on
// top.
constexpr double SECONDS_PER_BYTE = 2e-6;
constexpr double SECONDS_A_LOGIN = 0.005;

}  // namespace

// The address is read from the connection and two of the times are copied from heardAt_, so this
// relies on the order of the members in the class.
Peer::Peer(Host& host, std::string serverName, std::unique_ptr<platform::Connection> connection)
    : host_(host),
      number_(host.count++),
      serverName_(std::move(serverName)),
      connection_(std::move(connection)),
      address_(addressOf(connection_->peer())),
      cost_(SECONDS_A_LOGIN),
      heardAt_(now()),
      readAt_(heardAt_),
      frameBeganAt_(heardAt_) {}

// The host has plain pointers to those logged in, so the entry must go before the peer does. Its
// bytes leave the totals too.
Peer::~Peer() {
    logOut();
    host_.unfinished -= unfinished_;
    host_.unread -= unread_;
}

double Peer::now() const { return host_.machine.clock.seconds(); }

void Peer::listen() {
    connection_->listen({.received = [this](platform::BytesView bytes) { receive(bytes); },
                         .closed = [this](const platform::Error&) { host_.gone(*this); }});
}

void Peer::sleep() {
    isAwake_ = false;
    // Without "received" no bytes arrive, but the end of the connection is still noticed.
    connection_->listen({.closed = [this](const platform::Error&) { host_.gone(*this); }});
}

void Peer::wake() {
    isAwake_ = true;
    listen();
    // Frames that came before the sleep are still in the buffer, and the client may send nothing
    // more that would set them going.
    handleFrames();
}

// Whoever floods the server as a stranger holds up nobody who wants to log in at the same address.
Guest Peer::guest() const {
    return {isStranger() && isNew_ ? address_ + "/login" : address_, account_};
}

// It pays before it sleeps. So of many lines that wait, one is heard after the other.
void Peer::sleepFor(double seconds) {
    sleep();
    hasTurn_ = true;
    deposit_ = cost_;
    host_.guests.charge(guest(), deposit_);
    // The deposit is the price of the last message, as a guess at the next one. It goes back on
    // waking, since handle and take charge the real price.
    host_.machine.tweener.after(seconds, life_, [this] {
        host_.guests.charge(guest(), -std::exchange(deposit_, 0));
        wake();
    });
}

void Peer::charge(double seconds) {
    cost_ += seconds;
    host_.guests.charge(guest(), seconds);
}

void Peer::logIn(std::string account, std::string clientId, std::string token) {
    // Must come before the account changes, as logOut finds the old entry by it.
    logOut();
    account_ = std::move(account);
    clientId_ = std::move(clientId);
    token_ = std::move(token);
    host_.players.emplace(account_, this);
}

void Peer::logOut() {
    const auto [first, last] = host_.players.equal_range(account_);
    // An account can have several connections, so the entry is told by its pointer. A stranger has
    // none, and then the host hears nothing.
    const auto found =
        std::find_if(first, last, [this](const auto& entry) { return entry.second == this; });
    if (found == last) return;
    host_.players.erase(found);
    host_.left(std::exchange(account_, {}));
}

void Peer::receive(platform::BytesView bytes) {
    heardAt_ = now();
    // Later bytes of a frame don't restart its time, so sending it drop by drop doesn't help.
    if (frames_.waiting() == 0) frameBeganAt_ = heardAt_;
    frames_.add(bytes);
    handleFrames();
}

void Peer::countUnfinished() {
    const std::size_t unfinished = connection_ ? frames_.waiting() : 0;
    // If the number shrinks, the unsigned difference wraps around, and the sum wraps back: from
    // 100 to 40, a total of 1000 becomes 940.
    host_.unfinished += unfinished - unfinished_;
    unfinished_ = unfinished;
    if (host_.unfinished > MOST_UNFINISHED && unfinished_ > LITTLE_UNFINISHED) {
        end("begins a long message at a bad time");
    }
}

void Peer::handleFrames() {
    // A message may end the connection.
    const auto self = shared_from_this();
    handleWholeOnes();
    countUnfinished();
}

void Peer::handleWholeOnes() {
    // The conditions and the limit are looked at anew each time, since a message can log the
    // client in, put the peer to sleep or end it.
    while (connection_ && isAwake_) {
        const std::size_t longest =
            isStranger() ? LONGEST_FRAME_OF_STRANGERS : quill::MAX_MESSAGE_SIZE;
        // Judged before the frame is whole, so that too long a one needn't be collected first.
        if (frames_.isOversized(longest)) return end("announces a message beyond all limits");
        if (!frames_.hasWholeFrame()) return;
        const double wait = host_.guests.wait(guest());
        if (isStranger() && wait > LONGEST_WAIT_OF_STRANGERS) return end("comes in a crowd");
        if (wait > 0 && !hasTurn_) return sleepFor(wait);
        const auto payload = frames_.next();
        hasTurn_ = false;
        // What is left in the buffer belongs to the next frame, whose time begins now.
        frameBeganAt_ = now();
        handle(*payload);
    }
}

void Peer::handle(const platform::Bytes& payload) {
    cost_ = 0;
    charge(SECONDS_PER_MESSAGE);
    if (payload.empty()) {
        isNew_ = false;
        return write(quill::encodeFrame({}));
    }
    const auto message = readMessage(payload, LONG_TEXT);
    // Whatever can't be read within the short limit is tried again by a worker with the large one,
    // and real rubbish fails there once more. Strangers don't get the second try.
    if (message || isStranger()) return take(message);
    sleepDuring([this, payload]() -> std::function<void()> {
        return [this, text = readMessage(payload, quill::MAX_INFLATED_SIZE)] { take(text); };
    });
}

void Peer::take(const platform::Result<Message>& message) {
    if (!message) return end("sends rubbish: " + message.error().text);
    charge(double(message->text.size()) * SECONDS_PER_BYTE);
    // Kept from before the handler, because logging in changes who the guest is. A login is then
    // charged to both the stranger and the account.
    const Guest sender = guest();
    const double before = host_.machine.worked();
    host_.message(*this, *message);
    const double price = Guests::SECONDS_PER_WORK * (host_.machine.worked() - before);
    charge(price);
    // Or somebody could log in again and again.
    if (sender.account != account_) host_.guests.charge(sender, price);
    isNew_ = false;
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
    // Holds the peer weakly, as it may be gone when the job is done. The job runs on the other
    // thread and what it returns runs later, so it is the latter that may change the peer.
    const auto work = [peer = weak_from_this(), attempt]() -> std::function<void()> {
        return [peer, finish = attempt()] {
            const auto self = peer.lock();
            if (!self || !self->connection_) return;
            self->isAwake_ = true;
            finish();
            // What the job returned may have ended the connection or begun another sleep; then the
            // peer mustn't be woken.
            if (self->connection_ && self->isAwake_) self->wake();
        };
    };
    if (!host_.workers.run(address_, work)) end("comes with too much at a bad time");
}

void Peer::send(std::string_view route) { send(route, {}); }

void Peer::send(std::string_view route, json::object message) {
    if (!requestId_.empty()) message["requestId"] = requestId_;
    write(writeMessage(route, std::move(message)));
}

void Peer::refuse(const Message& message) {
    const auto answer = [text = message.text] {
        return writeMessage(wire::AccessDenied::ROUTE, wire::write(wire::AccessDenied{text}));
    };
    // Writing a long text back takes long as well, so a worker does it.
    if (message.text.size() <= LONG_TEXT) return write(answer());
    sleepDuring([this, answer]() -> std::function<void()> {
        return [this, frame = answer()] { write(frame); };
    });
}

void Peer::write(platform::BytesView frame) {
    if (!connection_) return;
    connection_->write(frame);
    countUnread();
    const bool isTooMuch = host_.unread > MOST_UNREAD_OF_ALL && unread_ > LITTLE_UNREAD;
    if (isTooMuch || unread_ > MOST_UNREAD) end("doesn't read what it is sent");
}

void Peer::countUnread() {
    const std::size_t unread = connection_->unsent();
    // The client has read something if less is left than at the last count, or nothing. From 500
    // to 700 bytes the time runs on; from 500 to 300 it starts again.
    if (unread < unread_ || unread == 0) readAt_ = now();
    host_.unread += unread - unread_;
    unread_ = unread;
}

void Peer::end(std::string_view reason) {
    // A second call does nothing. The host may let go of the peer in gone, so whoever uses it
    // afterwards has to hold it, as handleFrames does.
    if (!connection_) return;
    host_.machine.log.warn("{} cuts off {}, which {}", serverName_, connection_->peer(), reason);
    connection_.reset();
    host_.gone(*this);
}

void Peer::endWhenLate() {
    if (!connection_) return;
    const double longestSilence =
        isStranger() ? LONGEST_SILENCE_OF_STRANGERS : LONGEST_SILENCE_SECONDS;
    // Counted first, because the client may have read since the last write.
    countUnread();
    if (now() - readAt_ > SLOWEST_READER_SECONDS) return end("doesn't read what it is sent");
    if (frames_.waiting() > 0 && now() - frameBeganAt_ > SLOWEST_FRAME_SECONDS) {
        end("never finishes its message");
    } else if (now() - heardAt_ > longestSilence) {
        end("is silent");
    }
}

}  // namespace server

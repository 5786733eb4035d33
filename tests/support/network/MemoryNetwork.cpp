/*
 * Lets callers and listeners of one process meet through queues that poll() empties, with no
 * socket involved. connect() makes an end and queues its call; a later poll() has State::call()
 * look up the port, make the other end, join the two and hand the new one to the listener. The
 * state is shared, so that a delivery may destroy the network it came through. The mutex guards
 * only the posts; everything else belongs to the thread that polls.
 */
#include "tests/support/network/MemoryNetwork.h"

#include <netdb.h>

#include <algorithm>
#include <boost/asio/ip/address.hpp>
#include <cerrno>
#include <condition_variable>
#include <map>
#include <mutex>
#include <utility>
#include <vector>

#include "platform/net/HttpServer.h"
#include "tests/support/network/MemoryEnd.h"
#include "tests/support/network/PlainHttpCall.h"

namespace platform {

namespace {

using Accepted = std::function<void(std::unique_ptr<Connection>)>;

constexpr std::uint16_t FIRST_FREE_PORT = 49152;

}  // namespace

struct MemoryNetwork::State {
    class Port;

    std::shared_ptr<MemoryWire> wire = std::make_shared<MemoryWire>();
    std::vector<std::weak_ptr<MemoryEnd>> ends;
    // Shared, so that call() can hold on to a function while that function closes its own port.
    std::map<std::uint16_t, std::shared_ptr<const Accepted>> ports;
    std::vector<std::weak_ptr<HttpServer>> httpServers;
    std::chrono::steady_clock::time_point nextCheck;
    bool pluggedIn = true;

    // What other threads may touch.
    std::mutex mutex;
    std::condition_variable posted;
    std::deque<std::function<void()>> posts;

    std::shared_ptr<MemoryEnd> makeEnd(std::string peerName) {
        std::erase_if(ends, [](const auto& end) { return end.expired(); });
        auto end = std::make_shared<MemoryEnd>(wire, std::move(peerName));
        ends.push_back(end);
        return end;
    }

    void post(std::function<void()> function) {
        const std::lock_guard lock(mutex);
        posts.push_back(std::move(function));
        posted.notify_one();
    }

    void call(MemoryEnd& caller, const std::string& host, std::uint16_t port);
    std::function<void()> takeNext();
    void wait(std::chrono::milliseconds longest);
    void endLateRequests();
};

class MemoryNetwork::State::Port : public Listening {
public:
    Port(std::weak_ptr<State> state, std::uint16_t port) : state_(std::move(state)), port_(port) {}
    ~Port() override {
        const auto state = state_.lock();
        // The functions may hold what closes a port in its turn, so they die last.
        if (state) const auto accepted = state->ports.extract(port_);
    }
    std::uint16_t port() const override { return port_; }

private:
    std::weak_ptr<State> state_;
    std::uint16_t port_;
};

// Runs as an arrival, so a refusal reaches the caller from poll() and not from within connect().
// Apart from the ending below, the host plays no part: any other name meets whatever listens on
// the port.
void MemoryNetwork::State::call(MemoryEnd& caller, const std::string& host, std::uint16_t port) {
    if (!caller.isCalling()) return;
    // The ending that is reserved for names that never exist.
    if (host.ends_with(".invalid")) return caller.fail({"Unknown host " + host, EAI_NONAME});
    const auto found = ports.find(port);
    if (found == ports.end()) return caller.fail({"Connection refused", ECONNREFUSED});
    const auto accepted = found->second;
    const auto called = makeEnd("127.0.0.1:" + std::to_string(FIRST_FREE_PORT));
    // Joined first, so that the listener is handed an end that already has its other side.
    MemoryEnd::join(caller, *called);
    (*accepted)(std::make_unique<MemoryConnection>(called));
}

std::function<void()> MemoryNetwork::State::takeNext() {
    {
        // The lock ends with this block, and the function runs only after it was returned, so it
        // may post again without a deadlock.
        const std::lock_guard lock(mutex);
        if (!posts.empty()) {
            auto function = std::move(posts.front());
            posts.pop_front();
            return function;
        }
    }
    // Posts come first, and also without a network. Arrivals stay queued while unplugged and go on
    // once it is plugged in again.
    if (!pluggedIn || wire->arrivals.empty()) return {};
    auto arrival = std::move(wire->arrivals.front());
    wire->arrivals.pop_front();
    return arrival;
}

void MemoryNetwork::State::wait(std::chrono::milliseconds longest) {
    std::unique_lock lock(mutex);
    posted.wait_for(lock, longest, [this] { return !posts.empty(); });
}

void MemoryNetwork::State::endLateRequests() {
    const auto now = std::chrono::steady_clock::now();
    if (now < nextCheck) return;
    // Counted from now, so a long pause between polls leads to one check and not to a series of
    // missed ones.
    nextCheck = now + HttpServer::CHECK_INTERVAL;
    std::erase_if(httpServers, [](const auto& server) { return server.expired(); });
    for (const auto& server : httpServers) server.lock()->endLate();
}

MemoryNetwork::MemoryNetwork() : state_(std::make_shared<State>()) {}

MemoryNetwork::~MemoryNetwork() {
    // A notice may be running: poll() then finds nothing more to deliver. What waits is destroyed
    // outside of the lock, since it may hold anything.
    state_->pluggedIn = false;
    // Declared before the lock because locals die in reverse order: the mutex is free again when
    // the functions are destroyed.
    std::deque<std::function<void()>> posts;
    const std::lock_guard lock(state_->mutex);
    posts.swap(state_->posts);
}

std::unique_ptr<Connection> MemoryNetwork::connect(const std::string& host, std::uint16_t port,
                                                   ConnectionListener listener) {
    const auto end = state_->makeEnd(host + ":" + std::to_string(port));
    end->listen(std::move(listener));
    // A queued call must not keep its end alive; if the end is gone by then, nothing happens.
    const std::weak_ptr<MemoryEnd> caller = end;
    if (state_->pluggedIn) {
        // The state is held weakly since its own wire holds this function, which would make a
        // cycle. poll() keeps the state alive while it delivers, so the lock succeeds there.
        state_->wire->arrivals.push_back([state = std::weak_ptr(state_), caller, host, port] {
            const auto waiting = caller.lock();
            if (waiting) state.lock()->call(*waiting, host, port);
        });
    } else {
        // Posted because arrivals stand still while unplugged, and the failure has to be heard all
        // the same.
        post([caller] {
            const auto waiting = caller.lock();
            if (waiting) waiting->fail({"Network is unreachable", ENETUNREACH});
        });
    }
    return std::make_unique<MemoryConnection>(end);
}

std::unique_ptr<HttpCall> MemoryNetwork::request(HttpRequest request, HttpCallback callback,
                                                 HttpProgress progress) {
    return makePlainHttpCall(*this, std::move(request), std::move(callback), std::move(progress));
}

Result<std::unique_ptr<Listening>> MemoryNetwork::listen(
    const std::string& address, std::uint16_t port,
    std::function<void(std::unique_ptr<Connection>)> accepted) {
    boost::system::error_code error;
    // The address is checked only for its form. All addresses share one set of ports, so a port
    // taken on one is taken on the others.
    boost::asio::ip::make_address(address, error);
    if (error) return Error{"Not an IP address: " + address, error.value()};
    if (port == 0) {
        // With 49152 and 49153 taken, 0 yields 49154.
        port = FIRST_FREE_PORT;
        while (state_->ports.contains(port)) ++port;
    }
    const bool isFree =
        state_->ports.emplace(port, std::make_shared<const Accepted>(std::move(accepted))).second;
    if (!isFree) return Error{"Address already in use", EADDRINUSE};
    return std::unique_ptr<Listening>(std::make_unique<State::Port>(state_, port));
}

Result<std::unique_ptr<Listening>> MemoryNetwork::serveHttp(const std::string& address,
                                                            std::uint16_t port, HttpHandler handler,
                                                            HttpLimits limits) {
    // The port's function owns the server, so closing the port lets go of it; httpServers only
    // watches it for the late checks.
    const auto server = std::make_shared<HttpServer>(std::move(handler), limits);
    state_->httpServers.push_back(server);
    return listen(address, port, [server](std::unique_ptr<Connection> connection) {
        server->accept(std::move(connection));
    });
}

// Waits at most once, and only if nothing is at hand, then runs until takeNext() has nothing more.
// The members may be gone after any delivery, so the local state is used throughout.
void MemoryNetwork::poll(std::chrono::milliseconds longest) {
    // A notice may destroy the network.
    const auto state = state_;
    auto next = state->takeNext();
    if (!next && longest.count() > 0) {
        state->wait(longest);
        next = state->takeNext();
    }
    for (; next; next = state->takeNext()) next();
    state->endLateRequests();
}

void MemoryNetwork::post(std::function<void()> function) { state_->post(std::move(function)); }

void MemoryNetwork::splitInto(std::size_t bytes) { state_->wire->pieceSize = bytes; }

void MemoryNetwork::plugIn(bool pluggedIn) { state_->pluggedIn = pluggedIn; }

void MemoryNetwork::cutAll() {
    for (const auto& end : state_->ends) {
        if (const auto open = end.lock()) open->cut();
    }
}

}  // namespace platform

/*
 * Turns the bytes of each connection into requests for one handler and writes its replies back. A
 * session collects input in receive() until the parser has a whole request, handle() passes it on,
 * and answer() sends the reply and either expects the next request or ends. Sessions live in the
 * server's map and add their memory to its two sums, by which large or slow peers are refused when
 * too much piles up. endLate() must run regularly, since time limits are checked nowhere else.
 */
#include "platform/net/HttpServer.h"

#include <fmt/format.h>

#include <optional>
#include <utility>

#include "platform/net/HttpParsing.h"

namespace platform {

namespace http = boost::beast::http;
using SteadyClock = std::chrono::steady_clock;

namespace {

Bytes headerOf(const HttpReply& reply, bool keepAlive) {
    const auto reason = http::obsolete_reason(http::int_to_status(unsigned(reply.status)));
    return fmt::format(
        "HTTP/1.1 {} {}\r\nContent-Type: {}\r\nContent-Length: {}\r\nConnection: {}\r\n\r\n",
        reply.status, std::string_view(reason), reply.contentType, reply.body.size(),
        keepAlive ? "keep-alive" : "close");
}

constexpr std::size_t SHORT_REQUEST = 16 << 10;

HttpReply refusalOf(const boost::system::error_code& error) {
    int status = 400;
    if (error == http::error::header_limit) status = 431;
    if (error == http::error::body_limit) status = 413;
    return {status, error.message(), "text/plain"};
}

}  // namespace

/// One connection of the server: requests, one after another, and their replies.
class HttpServer::Session : public std::enable_shared_from_this<Session> {
public:
    Session(HttpServer& server, std::uint64_t id, std::unique_ptr<Connection> connection)
        : server_(server), id_(id), connection_(std::move(connection)) {
        expectRequest();
    }
    // Gives back the session's share of the server's sums. After close() both shares are 0, so
    // that server_ isn't touched here.
    ~Session() {
        countUnfinished(0);
        countUnread(0);
    }
    Session(const Session&) = delete;
    Session& operator=(const Session&) = delete;

    void start() {
        connection_->listen({.received = [this](BytesView bytes) { receive(bytes); },
                             .closed = [this](const Error&) { server_.sessions_.erase(id_); }});
    }

    void close() {
        countUnfinished(0);
        countUnread(0);
        answering_ = false;
        connection_->close();
    }

    bool isLate(SteadyClock::time_point now) {
        const std::size_t unsent = connection_->unsent();
        // As long as the peer reads, a long reply may take its time.
        if (answering_ || unsent != unsent_) since_ = now;
        countUnread(unsent);
        if (unsent == 0) readAt_ = now;
        const std::chrono::milliseconds longest = server_.limits_.wholeRequest;
        const bool isCrowded = server_.unread_ > server_.limits_.unreadBytes;
        // With a limit of 30 seconds, a crowded server ends a peer that has had something unread
        // for more than 10, even if it reads slowly.
        return now - since_ > longest || (isCrowded && now - readAt_ > longest / 3);
    }

private:
    using Parser = http::request_parser<http::string_body>;

    void countUnfinished(std::size_t bytes) {
        // The server may have gone before its last sessions.
        if (bytes == unfinished_) return;
        // The difference may wrap around, which unsigned addition undoes: going from 100 to 40
        // takes 60 off the sum.
        server_.unfinished_ += bytes - unfinished_;
        unfinished_ = bytes;
    }

    void countUnread(std::size_t bytes) {
        if (bytes == unsent_) return;
        server_.unread_ += bytes - unsent_;
        unsent_ = bytes;
    }

    void expectRequest() {
        // A parser serves for one message only. Eager, it goes on from the header to the body in
        // the same call.
        parser_.emplace();
        parser_->eager(true);
        parser_->header_limit(std::uint32_t(server_.limits_.headerBytes));
        parser_->body_limit(server_.limits_.bodyBytes);
        since_ = SteadyClock::now();
    }

    void receive(BytesView bytes) {
        // Ending the session erases it from the map, which could destroy it while this method
        // still runs.
        const auto self = shared_from_this();
        if (answering_) {
            // Who asks again before the reply has come is told to do so on a new connection.
            hurried_ = true;
            return;
        }
        // Whoever asks on without reading could fill our memory with replies.
        if (connection_->unsent() > 0) return end();
        input_ += bytes;
        if (const auto error = parseHttp(*parser_, input_)) {
            send(refusalOf(error), false);
        } else if (parser_->is_done()) {
            handle();
        } else {
            countUnfinished(input_.size() + parser_->get().body().size());
            const bool isFull = server_.unfinished_ > server_.limits_.unfinishedBytes;
            // Once the sum is above its limit, a request that holds 20 KiB is refused, while one
            // of 10 KiB may still be completed.
            if (isFull && unfinished_ > SHORT_REQUEST) send({503, "busy", "text/plain"}, false);
        }
    }

    void handle() {
        countUnfinished(0);
        auto& message = parser_->get();
        const HttpRequest request{.method = std::string(message.method_string()),
                                  .url = std::string(message.target()),
                                  .body = std::move(message.body()),
                                  .peer = connection_->peer()};
        if (!request.url.starts_with('/')) return send({400, "", "text/plain"}, false);
        // Bytes left over belong to a further request. They are never parsed: the reply to this
        // one closes the connection.
        hurried_ = !input_.empty();
        // Set before the call, since the handler may answer from within it. The weak pointer lets
        // a kept answer outlive the session, and the number tells it from answers to later
        // requests.
        answering_ = true;
        const auto handler = server_.handler_;
        (*handler)(request, [session = weak_from_this(), number = ++number_](HttpReply reply) {
            if (const auto self = session.lock()) self->answer(number, reply);
        });
    }

    void answer(std::uint64_t number, const HttpReply& reply) {
        if (!answering_ || number != number_) return;
        answering_ = false;
        send(reply, parser_->keep_alive() && !hurried_);
    }

    void send(const HttpReply& reply, bool keepAlive) {
        Bytes bytes = headerOf(reply, keepAlive);
        // A reply to HEAD still states the length of the body that it leaves out.
        if (parser_->get().method() != http::verb::head) bytes += reply.body;
        connection_->write(bytes);
        if (keepAlive) return expectRequest();
        end();
    }

    void end() {
        connection_->close();
        // Must stay last, since it may destroy this session.
        server_.sessions_.erase(id_);
    }

    HttpServer& server_;
    const std::uint64_t id_;
    std::unique_ptr<Connection> connection_;
    std::optional<Parser> parser_;
    Bytes input_;
    bool answering_ = false;
    bool hurried_ = false;
    std::uint64_t number_ = 0;
    std::size_t unfinished_ = 0;
    std::size_t unsent_ = 0;
    SteadyClock::time_point since_;
    SteadyClock::time_point readAt_ = SteadyClock::now();  // the last reply, whole
};

HttpServer::HttpServer(HttpHandler handler, HttpLimits limits)
    : handler_(std::make_shared<const HttpHandler>(std::move(handler))), limits_(limits) {}

HttpServer::~HttpServer() {
    // A handler may end the server while its session is still in use. close() clears what would
    // make that session reach for the server later.
    for (const auto& [id, session] : sessions_) session->close();
}

void HttpServer::accept(std::unique_ptr<Connection> connection) {
    const std::uint64_t id = count_++;
    const auto session = std::make_shared<Session>(*this, id, std::move(connection));
    // In the map before it listens, so that a close reported at once finds the entry to erase.
    sessions_.emplace(id, session);
    session->start();
}

void HttpServer::endLate() {
    const auto now = SteadyClock::now();
    // Oldest first. A session that is destroyed here takes its unread bytes off the sum, which may
    // spare those checked after it.
    std::erase_if(sessions_, [now](const auto& entry) { return entry.second->isLate(now); });
}

}  // namespace platform

/*
 * Turns one HTTP request into a single exchange over a Network connection. The constructor reads
 * the URL and connects; the listener's three functions then send the request, feed what arrives to
 * a Beast parser and judge the end of the connection. Each outcome goes through finish(), which
 * drops the connection and calls back. The callback and the progress function may destroy the
 * call, so members are touched after them only if a watch on life_ shows that it still lives.
 */
#include "tests/support/network/PlainHttpCall.h"

#include <fmt/format.h>

#include <charconv>
#include <optional>
#include <utility>

#include "platform/events/Lifetime.h"
#include "platform/net/HttpParsing.h"
#include "platform/net/Network.h"

namespace platform {

namespace http = boost::beast::http;

namespace {

struct Address {
    std::string host;
    std::uint16_t port;
    std::string target;
};

// Cuts the URL from the left and drops the fragment: a.b:8080?x=1#top behind the scheme gives the
// host a.b, the port 8080 and the target /?x=1. With https only the default port differs, 443 in
// place of 80.
std::optional<Address> parseAddress(std::string_view url) {
    const bool secure = url.starts_with("https://");
    if (!secure && !url.starts_with("http://")) return std::nullopt;
    url.remove_prefix(secure ? 8 : 7);
    url = url.substr(0, url.find('#'));
    const std::size_t end = std::min(url.find_first_of("/?"), url.size());
    const std::string_view authority = url.substr(0, end);
    const std::size_t colon = std::min(authority.find(':'), authority.size());
    Address address{std::string(authority.substr(0, colon)), std::uint16_t(secure ? 443 : 80),
                    std::string(url.substr(end))};
    if (colon < authority.size()) {
        const char* last = authority.data() + authority.size();
        const auto read = std::from_chars(authority.data() + colon + 1, last, address.port);
        // The number has to fill the rest: 80x, an empty port and 70000, which is beyond 16 bits,
        // are all refused.
        if (read.ec != std::errc() || read.ptr != last) return std::nullopt;
    }
    if (!address.target.starts_with('/')) address.target.insert(0, "/");
    if (address.host.empty()) return std::nullopt;
    return address;
}

class PlainHttpCall : public HttpCall {
public:
    PlainHttpCall(Network& network, HttpRequest request, HttpCallback callback,
                  HttpProgress progress)
        : request_(std::move(request)),
          callback_(std::move(callback)),
          progress_(std::make_shared<const HttpProgress>(std::move(progress))) {
        parser_.eager(true);
        parser_.body_limit(request_.largestReply);
        // A reply to HEAD may name a length but brings no body; without this the parser would wait
        // for one.
        if (request_.method == "HEAD") parser_.skip(true);
        const auto address = parseAddress(request_.url);
        if (!address) {
            // Posted, since the callback must not run before the caller holds the call that is
            // still being built.
            network.post(life_.guard([this] { finish(Error{"Not an HTTP address"}); }));
            return;
        }
        connection_ = network.connect(
            address->host, address->port,
            {[this, address] { send(*address); }, [this](BytesView bytes) { receive(bytes); },
             [this](const Error& error) { end(error); }});
    }

private:
    void send(const Address& address) {
        connection_->write(fmt::format(
            "{} {} HTTP/1.1\r\nHost: {}:{}\r\nContent-Length: {}\r\nConnection: close\r\n\r\n{}",
            request_.method, address.target, address.host, address.port, request_.body.size(),
            request_.body));
    }

    void receive(BytesView bytes) {
        input_ += bytes;
        if (const auto error = parseHttp(parser_, input_)) return finish(Error{error.message()});
        if (!tellProgress()) return;
        if (parser_.is_done()) finish(reply());
    }

    // False when the listener has given the call up.
    bool tellProgress() {
        // This copy keeps the function alive while it runs, even if it destroys the call.
        const auto progress = progress_;
        if (!*progress || !parser_.is_header_done()) return true;
        const auto life = life_.watch();
        (*progress)(std::int64_t(parser_.get().body().size()),
                    std::int64_t(parser_.content_length().value_or(0)));
        return !life.expired();
    }

    // An empty text stands for an ordinary close. That completes a reply without a length, whose
    // body runs until the end. put_eof() needs a parser that has seen something, so a silent
    // connection goes straight to the error.
    void end(const Error& reason) {
        if (!reason.text.empty()) return finish(reason);
        boost::system::error_code error;
        if (parser_.got_some()) parser_.put_eof(error);
        if (error || !parser_.is_done()) return finish(Error{"The reply ended too early"});
        finish(reply());
    }

    HttpReply reply() {
        auto& message = parser_.get();
        return {int(message.result_int()), std::move(message.body()),
                std::string(message[http::field::content_type])};
    }

    void finish(const Result<HttpReply>& result) {
        connection_.reset();
        // Moved out first, as the callback may destroy this object and with it the member.
        const auto callback = std::move(callback_);
        callback(result);
    }

    Lifetime life_;
    HttpRequest request_;
    HttpCallback callback_;
    std::shared_ptr<const HttpProgress> progress_;
    http::response_parser<http::string_body> parser_;
    Bytes input_;
    std::unique_ptr<Connection> connection_;
};

}  // namespace

std::unique_ptr<HttpCall> makePlainHttpCall(Network& network, HttpRequest request,
                                            HttpCallback callback, HttpProgress progress) {
    return std::make_unique<PlainHttpCall>(network, std::move(request), std::move(callback),
                                           std::move(progress));
}

}  // namespace platform

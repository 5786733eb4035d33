#include "server/api/Api.h"

#include <spdlog/spdlog.h>

#include <algorithm>

#include "platform/data/Encoding.h"
#include "platform/data/Json.h"
#include "platform/net/Network.h"
#include "server/api/Tokens.h"
#include "server/machine/Guests.h"
#include "server/machine/LogText.h"
#include "server/machine/OpenPort.h"
#include "wire/HttpCodec.h"

namespace server {

namespace {

constexpr std::string_view PATH = "/api/";

// Plenty for a client of ours, whatever it asks.
constexpr std::size_t LONGEST = 64 << 10;
// No client of ours sends it, and a line in the log tells of it.
constexpr double SECONDS_OF_RUBBISH = 0.05;
// Nearly all requests are shorter, and to read them takes no longer than to refuse them.
constexpr std::size_t SHORT = 4 << 10;

json::object readQuery(std::string query) {
    std::ranges::replace(query, '+', ' ');
    std::string_view rest = query;
    json::object values;
    while (!rest.empty()) {
        const auto end = std::min(rest.find('&'), rest.size());
        const auto pair = rest.substr(0, end);
        const auto equals = std::min(pair.find('='), pair.size());
        const auto value = pair.substr(std::min(equals + 1, pair.size()));
        values[platform::decodeUrl(pair.substr(0, equals))] = platform::decodeUrl(value);
        rest.remove_prefix(std::min(end + 1, rest.size()));
    }
    return values;
}

platform::Result<quill::Received> readFields(const platform::HttpRequest& request,
                                             std::size_t longest) {
    if (request.url.size() > longest) return platform::Error{"a long query"};
    if (request.method != "POST") {
        const auto question = std::min(request.url.find('?'), request.url.size() - 1);
        return quill::Received(readQuery(request.url.substr(question + 1)));
    }
    auto values = quill::decodeVars(request.body, longest);
    if (!values) return values.error();
    return quill::Received(std::move(*values));
}

// Whoever floods the sockets holds up nobody who wants to log in here.
Guest strangerAt(const std::string& address) { return {address + "/api"}; }

}  // namespace

Api::Api(const Machine& machine, Tokens& tokens, Guests& guests)
    : machine_(machine), tokens_(tokens), guests_(guests) {}
Api::~Api() = default;

void Api::add(std::string_view name, Access access, Handler handler) {
    routes_.emplace(name, Route{access, std::move(handler)});
}

std::uint16_t Api::open(const std::string& address, std::uint16_t port) {
    auto opened = machine_.network.serveHttp(
        address, port,
        [this](const auto& request, const auto& answer) { handle(request, answer); });
    port_ = openPort(std::move(opened), "the API", address, port);
    return port_->port();
}

void Api::handle(const platform::HttpRequest& request, const platform::HttpAnswer& answer) {
    const auto path = std::string_view(request.url).substr(0, request.url.find('?'));
    if (!path.starts_with(PATH)) return answer({404, "not found", "text/plain"});
    const auto asked = path.substr(PATH.size());
    const auto route = routes_.find(asked);
    const bool isKnown = route != routes_.end();
    const auto call = std::make_shared<ApiCall>(isKnown ? route->first : forLog(asked),
                                                addressOf(request.peer), answer, machine_.log);
    call->attempt([&] {
        const Guest stranger = strangerAt(call->address());
        const auto fields = read(request, stranger);
        if (fields) {
            call->setFields(*fields);
            return queue(call);
        }
        if (guests_.wait(stranger) > 0) return call->refuse(503, "busy");
        guests_.charge(stranger, SECONDS_OF_RUBBISH);
        machine_.log.warn("{} is unreadable: {}", call->name(), fields.error().text);
        call->refuse(400, "unreadable request");
    });
}

// Nobody knows yet who asks, so the address pays. While it owes something only short requests are
// read there: with those its other people go on.
platform::Result<quill::Received> Api::read(const platform::HttpRequest& request,
                                            const Guest& stranger) {
    if (guests_.wait(stranger) > 0) return readFields(request, SHORT);
    const double before = machine_.worked();
    auto fields = readFields(request, LONGEST);
    guests_.charge(stranger, Guests::SECONDS_PER_WORK * (machine_.worked() - before));
    return fields;
}

void Api::queue(const Call& call) {
    const std::string id = call->text("_sys_id");
    if (tokens_.isValid(id, call->text("_sys_token"))) call->setAccount(id);
    const Guest guest = call->account().empty() ? strangerAt(call->address())
                                                : Guest{call->address(), call->account()};
    const auto answer = [this, call] { call->attempt([&] { dispatch(call); }); };
    if (!guests_.serve(guest, answer)) call->refuse(503, "busy");
}

void Api::dispatch(const Call& call) {
    const auto found = routes_.find(call->name());
    const bool isKnown = found != routes_.end();
    const Access access = isKnown ? found->second.access : Access::PLAYERS;
    if (access == Access::PLAYERS && call->account().empty()) return call->deny();
    if (isKnown) return found->second.handler(call);
    machine_.log.info("{} is unknown here", call->name());
    call->answer(nullptr);
}

}  // namespace server

#include "server/api/Api.h"

#include <fmt/format.h>
#include <spdlog/spdlog.h>

#include <algorithm>
#include <stdexcept>

#include "framework/remote/http/HttpCodec.h"
#include "platform/data/Encoding.h"
#include "platform/data/Json.h"
#include "platform/net/Network.h"
#include "server/Words.h"
#include "server/accounts/Tokens.h"

namespace server {

namespace {

constexpr std::string_view PATH = "/api/";

// Error reports carry their text, with a call stack, in the address.
constexpr platform::HttpLimits LIMITS{.headerBytes = 256 << 10};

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

}  // namespace

Api::Api(const Machine& machine, Tokens& tokens) : machine_(machine), tokens_(tokens) {}
Api::~Api() = default;

void Api::add(std::string_view name, Access access, Handler handler) {
    routes_.emplace(name, Route{access, std::move(handler)});
}

std::uint16_t Api::open(const std::string& address, std::uint16_t port) {
    auto opened = machine_.network.serveHttp(
        address, port, [this](const auto& request, const auto& answer) { handle(request, answer); },
        LIMITS);
    if (!opened) {
        throw std::runtime_error(
            fmt::format("the API can't use port {} of {}: {}", port, address, opened.error().text));
    }
    port_ = std::move(*opened);
    return port_->port();
}

void Api::handle(const platform::HttpRequest& request, const platform::HttpAnswer& answer) {
    const std::string_view url = request.url;
    const auto question = std::min(url.find('?'), url.size());
    const auto path = url.substr(0, question);
    if (!path.starts_with(PATH)) return answer({404, "not found", "text/plain"});
    const std::string name = forLog(path.substr(PATH.size()));

    platform::Result<json::object> values = json::object();
    if (request.method == "POST") {
        values = client::decodeVars(request.body);
    } else if (question < url.size()) {
        values = readQuery(std::string(url.substr(question + 1)));
    }
    if (!values) {
        machine_.log.warn("{} came with an unreadable body: {}", name, values.error().text);
        return answer({400, "unreadable request", "text/plain"});
    }

    const auto call =
        std::make_shared<ApiCall>(name, Fields(std::move(*values)), answer, machine_.log);
    call->attempt([&] { dispatch(call); });
}

void Api::dispatch(const Call& call) {
    const std::string id = call->text("_sys_id");
    if (tokens_.isValid(id, call->text("_sys_token"))) call->setAccount(id);
    const auto found = routes_.find(call->name());
    const bool isKnown = found != routes_.end();
    const Access access = isKnown ? found->second.access : Access::PLAYERS;
    if (access == Access::PLAYERS && call->account().empty()) return call->deny();
    if (isKnown) return found->second.handler(call);
    machine_.log.info("{} is unknown here", call->name());
    call->answer(nullptr);
}

}  // namespace server

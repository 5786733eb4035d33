/*
 * Sends one HTTP request and turns whatever comes back into a RemoteResponse. The provider has the
 * request built and wraps it in a getter; getData() passes the decoded body to the parser, or no
 * text at all when the transfer failed. The parser sorts the text into data and messages, a
 * refusal, or some other error.
 */
#include "client/framework/http/RemoteGetter.h"

#include <algorithm>

#include "client/framework/http/UrlRequestBuilder.h"
#include "platform/data/Json.h"
#include "platform/net/Network.h"
#include "wire/HttpCodec.h"

namespace quill {

INJECTABLE(RemoteGetterProvider)

namespace {

constexpr std::string_view REFUSALS[] = {"desync", "access_denied", "maintenance", "outofdate",
                                         "banned", "diskfull",      "crowded"};

constexpr std::string_view SERVER_ERRORS[] = {
    "Parse error", "Query failed:",          "<b>Error:</b>",
    "Fatal error", "Catchable fatal error:", "Notice:"};

// The text serves as error and as code, so failed() holds and callers can compare the code.
RemoteResponse failure(std::string text) { return {{}, {}, text, text}; }

// Moves the member out of the reply; null if it is missing or the reply is no object.
json::value take(json::value& reply, std::string_view name) {
    json::object* object = reply.if_object();
    json::value* found = object ? object->if_contains(name) : nullptr;
    return found ? std::move(*found) : json::value();
}

}  // namespace

RemoteResponse RemoteResponseParser::parse(const std::optional<std::string>& text) {
    if (!text || text->empty()) return failure("connection error");
    if (*text == "clientCancel") return failure(*text);
    for (const std::string_view refusal : REFUSALS) {
        // The start is enough, and what follows is dropped: "banned until Monday" gives the code
        // "banned".
        if (text->starts_with(refusal)) return failure(std::string(refusal));
    }
    // A good reply may hold any words, such as those of a player's name.
    if (auto reply = platform::parseJson(*text, LARGEST_REPLY)) {
        return {take(*reply, "response"), take(*reply, "messages"), {}, {}};
    }
    const bool serverError = std::ranges::any_of(
        SERVER_ERRORS, [&](std::string_view marker) { return text->find(marker) != text->npos; });
    // These markers are sought anywhere in the text, which is why it must have failed to parse as
    // JSON first.
    if (serverError) return failure(" PHP ERROR " + *text);
    if (text->starts_with("debug")) return failure(" debug: " + *text);
    // Unknown text becomes the error itself, with an empty code.
    return {{}, {}, *text, {}};
}

// Moves request_ out, so it can be called just once for each getter.
void RemoteGetter::getData(Callback callback) {
    call_ = network_.request(
        std::move(request_),
        [callback = std::move(callback)](const platform::Result<platform::HttpReply>& reply) {
            std::optional<std::string> text;
            if (reply) text = decodeReply(reply->body);
            RemoteResponse response = RemoteResponseParser::parse(text);
            // The parser sees only the text, so the status is added here; it makes the service
            // pause before a retry.
            response.isBusy = reply && reply->status == 503;
            callback(std::move(response));
        });
}

std::unique_ptr<RemoteGetter> RemoteGetterProvider::createGetter(RemoteRequest& request) {
    return std::make_unique<RemoteGetter>(*network_, builder_->execute(request));
}

}  // namespace quill

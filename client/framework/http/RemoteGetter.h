#pragma once

#include <boost/json/value.hpp>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "base/Inject.h"
#include "platform/data/JsonFwd.h"
#include "platform/net/Http.h"

namespace platform {
class Network;
}

namespace quill {

struct RemoteRequest;
class UrlRequestBuilder;

/// What the server's reply to a request says: its data and further messages, or why there are none.
struct RemoteResponse {
    json::value data;
    json::value messages;  // a list of routes with their data, or null
    std::string error;     // empty for a good reply
    std::string errorCode;

    /// Whether the server has asked to come back later.
    bool isBusy = false;

    bool failed() const { return !error.empty(); }
};

class RemoteResponseParser {
public:
    /// Without a text there was no reply.
    static RemoteResponse parse(const std::optional<std::string>& text);
};

/// Sends one request once. Its end gives the request up.
class RemoteGetter {
public:
    using Callback = std::function<void(RemoteResponse)>;

    RemoteGetter(platform::Network& network, platform::HttpRequest request)
        : network_(network), request_(std::move(request)) {}

    void getData(Callback callback);

private:
    platform::Network& network_;
    platform::HttpRequest request_;
    std::unique_ptr<platform::HttpCall> call_;
};

class RemoteGetterProvider {
public:
    std::unique_ptr<RemoteGetter> createGetter(RemoteRequest& request);

private:
    Inject<UrlRequestBuilder> builder_;
    Inject<platform::Network> network_;
};

}  // namespace quill

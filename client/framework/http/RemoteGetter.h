#pragma once

#include <functional>
#include <memory>

#include "base/Inject.h"
#include "platform/net/Http.h"

namespace platform {
class Network;
}

namespace quill {

class UrlRequestBuilder;
struct RemoteRequest;
struct RemoteResponse;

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

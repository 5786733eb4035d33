#pragma once

#include <string>

#include "base/Inject.h"
#include "platform/data/JsonFwd.h"
#include "platform/net/Http.h"

namespace quill {

class AppVersionModel;
class Auth;
class ClientId;
class Config;
struct RemoteRequest;

/// Turns a named request into an HTTP request that also says which client and which account asks.
class UrlRequestBuilder {
public:
    /// The address to which the names of requests are appended.
    void configure(std::string baseUrl) { baseUrl_ = std::move(baseUrl); }
    platform::HttpRequest execute(RemoteRequest& request);

private:
    void addMetaData(json::object& vars);

    Inject<Config> config_;
    Inject<ClientId> clientId_;
    Inject<AppVersionModel> version_;
    Inject<Auth> auth_;
    std::string baseUrl_;
};

}  // namespace quill

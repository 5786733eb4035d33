#pragma once

#include <boost/json/object.hpp>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "platform/data/JsonFwd.h"
#include "platform/events/Event.h"
#include "wire/messages/Api.h"

namespace quill {

/// A named request to the game's HTTP API. Its maker may hold on to it; the service keeps it while
/// it is on its way or waits to be sent again. Compared by identity.
struct RemoteRequest {
    /// The name of every request that logs in.
    static constexpr const char* LOGIN = wire::Api::LOGIN;

    explicit RemoteRequest(std::string name) : url(std::move(name)) {}

    std::string url;
    /// Replaces the address of the game's API.
    std::string baseUrl;
    bool noMetaData = false;
    std::string method = "GET";
    json::object vars;
    std::function<void(const json::value& data)> onSuccess;
    /// Called once when the request has failed for good, but not when it was refused.
    std::function<void()> onFail;
    bool noFailDispatch = false;
    /// The player doesn't know of it, so they hear of no connection error.
    bool isInBackground = false;
    std::int32_t attempts = 0;
    std::int32_t denials = 0;  // for want of a login
};

using RemoteRequestPtr = std::shared_ptr<RemoteRequest>;

struct RequestStart {
    RemoteRequestPtr request;
};
struct RequestFailure {
    RemoteRequestPtr request;
    std::string code;  // empty when there is none
    std::string msg;
};

namespace HttpEvent {
inline constexpr platform::Event<RequestStart> START_LOAD{"HttpEvent.START_LOAD"};
inline constexpr platform::Event<RequestFailure> FAIL{"HttpEvent.FAIL"};
inline constexpr platform::Event<RequestFailure> ACCESS_DENIED{"HttpEvent.ACCESS_DENIED"};
}  // namespace HttpEvent

}  // namespace quill

#include "framework/remote/socket/SocketMetaGameRequest.h"

#include <utility>

#include "controller/window/DialogPopupController.h"
#include "framework/remote/socket/SocketEvent.h"
#include "framework/remote/socket/SocketService.h"

namespace client {

INJECTABLE(SocketMetaGameRequest)

namespace {
constexpr int MOST_RETRIES = 3;
}

void SocketMetaGameRequest::request(const std::string& route, platform::Message data,
                                    std::function<void(bool)> callback,
                                    SocketRequestOptions options) {
    route_ = route;
    data_ = std::move(data);
    callback_ = std::move(callback);
    options_ = std::move(options);
    loading_ = true;
    listen(SocketEvent::AUTH_FAIL, &SocketMetaGameRequest::onAuthFail);
    attempt();
}

void SocketMetaGameRequest::attempt() {
    restart(options_.timeout, &SocketMetaGameRequest::onTimeout);
    socket_->send(options_.serverName, route_, data_);
}

// What still waits to be sent must not go out together with the next try.
void SocketMetaGameRequest::endAttempt() {
    cancel(&SocketMetaGameRequest::onTimeout);
    socket_->removeBacklog(options_.serverName, route_);
}

void SocketMetaGameRequest::success() {
    if (loading_) complete(true);
}

void SocketMetaGameRequest::failure() {
    if (loading_) endTry(false);
}

void SocketMetaGameRequest::endTry(bool timedOut) {
    endAttempt();
    if (options_.noRetry) return complete(false);
    if (++tries_ <= MOST_RETRIES) return attempt();
    loading_ = false;
    if (!options_.background) dialogs_->connectionError();
    if (timedOut) fastBus_->send(SocketEvent::DATA_TIMEOUT_ONE_TRY);
    complete(false);
}

void SocketMetaGameRequest::complete(bool success) {
    unlisten(SocketEvent::AUTH_FAIL, &SocketMetaGameRequest::onAuthFail);
    loading_ = false;
    endAttempt();
    // The callback may end this object.
    const auto callback = std::exchange(callback_, {});
    if (callback) callback(success);
}

}  // namespace client

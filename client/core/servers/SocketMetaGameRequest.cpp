#include "client/core/servers/SocketMetaGameRequest.h"

#include <utility>

#include "client/controller/DialogPopupController.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/sockets/SocketEvent.h"
#include "client/framework/sockets/SocketService.h"
#include "wire/messages/Session.h"

namespace quill {

INJECTABLE(SocketMetaGameRequest)

namespace {

// What somebody has asked for is of no use to the next account.
constexpr Event<> ENDS[] = {SocketEvent::AUTH_FAIL, SocketEvent::GIVE_UP, UserEvent::CHANGED};

}  // namespace

void SocketMetaGameRequest::request(const std::string& route, platform::Message data,
                                    std::function<void(bool)> callback,
                                    SocketRequestOptions options) {
    callback_ = std::move(callback);
    options_ = std::move(options);
    loading_ = true;
    for (const auto& end : ENDS) listen(end, &SocketMetaGameRequest::giveUp);
    socket_->addListener(wire::DiskFull::ROUTE, life_, this, &SocketMetaGameRequest::onDiskFull);
    tries_.emplace(
        *socket_, *tweener_,
        SocketQuestion{options_.serverName, route, std::move(data), options_.timeout, options_.id},
        [this] { onTimeout(); });
    tries_->send();
}

void SocketMetaGameRequest::success() {
    if (loading_) complete(true);
}

void SocketMetaGameRequest::failure() {
    if (loading_) endTry(false);
}

void SocketMetaGameRequest::drop() {
    loading_ = false;
    tries_.reset();
    const auto dropped = std::exchange(callback_, {});
}

void SocketMetaGameRequest::onDiskFull(const platform::Message& message) {
    if (!loading_ || isOthers(Received(message))) return;
    if (!options_.background) dialogs_->diskFull();
    complete(false);
}

bool SocketMetaGameRequest::isOthers(const Received& answer) const {
    return answer.has("requestId") && answer.text("requestId") != tries_->id();
}

void SocketMetaGameRequest::endTry(bool timedOut) {
    if (options_.noRetry) return complete(false);
    if (tries_->sendAgain()) return;
    loading_ = false;
    if (!options_.background && !options_.looksAgain) dialogs_->connectionError();
    if (timedOut) fastBus_->send(SocketEvent::DATA_TIMEOUT_ONE_TRY);
    complete(false);
}

void SocketMetaGameRequest::complete(bool success) {
    for (const auto& end : ENDS) unlisten(end, &SocketMetaGameRequest::giveUp);
    loading_ = false;
    tries_->stop();
    // The callback may end this object.
    const auto callback = std::exchange(callback_, {});
    if (callback) callback(success);
}

}  // namespace quill

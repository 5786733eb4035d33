/*
 * Sends requests, retries failed ones and reports how they fare. get() stores the callback and
 * send() makes a new getter for each try, which loading_ owns while it is on its way. The reply
 * passes through receive(), which may hold it back during a pause, to handle(), and from there to
 * the callback and the message dispatcher or to fail(). The request itself carries the count of
 * retries from one try to the next.
 */
#include "client/framework/http/RemoteRequestService.h"

#include <cmath>
#include <stdexcept>

#include "base/FastEventBus.h"
#include "base/ServerLoaded.h"
#include "client/framework/app/AppPauseState.h"
#include "client/framework/http/HttpBus.h"
#include "client/framework/http/RemoteGetter.h"
#include "client/framework/http/RemoteRequest.h"
#include "platform/data/Json.h"
#include "platform/tween/Tweener.h"

namespace quill {

/// Tells the bus how requests fare, and what else the server says in its replies.
class RemoteMessagesDispatcher {
public:
    void dispatchStart(const std::shared_ptr<RemoteRequest>& request);
    void dispatch(const RemoteResponse& response);
    void dispatchError(const std::shared_ptr<RemoteRequest>& request, const std::string& error,
                       const std::string& code);

private:
    Inject<FastEventBus> fastBus_;
    Inject<HttpBus> httpBus_;
};

INJECTABLE(RemoteMessagesDispatcher)

void RemoteMessagesDispatcher::dispatchStart(const RemoteRequestPtr& request) {
    fastBus_->send(HttpEvent::START_LOAD, {request});
}

void RemoteMessagesDispatcher::dispatch(const RemoteResponse& response) {
    if (!response.messages.is_array()) return;
    for (const json::value& message : response.messages.get_array()) {
        const auto& data = platform::member(message, "data");
        // Each message is sent synchronously in turn under its route's name, with the data as
        // HttpBus listeners get it.
        httpBus_->dispatch(toPlainText(platform::member(message, "route")), data);
    }
}

void RemoteMessagesDispatcher::dispatchError(const RemoteRequestPtr& request,
                                             const std::string& error, const std::string& code) {
    if (code == "access_denied") {
        // The text stays empty; FAIL below carries the error and the request's name, such as
        // "crowded" and "shop" as "crowded shop".
        fastBus_->send(HttpEvent::ACCESS_DENIED, {request, code, {}});
    } else {
        fastBus_->send(HttpEvent::FAIL, {request, code, error + " " + request->url});
    }
}

INJECTABLE(RemoteRequestService)

namespace {
// Counts the tries after the first: starting from attempts 0, a request goes out at most four
// times.
constexpr std::int32_t MOST_RETRIES = 3;
}

RemoteRequestService::RemoteRequestService() = default;
// Destroying the owned getters needs the complete RemoteGetter, which is known here.
RemoteRequestService::~RemoteRequestService() = default;

void RemoteRequestService::get(const Request& request,
                               std::function<void(const json::value&)> callback) {
    if (request->url.empty()) {
        throw std::runtime_error("Cannot call remote request without a url");
    }
    request->onSuccess = std::move(callback);
    send(request);
}

// With an empty callback the data of the reply goes nowhere, but its messages are still
// dispatched.
void RemoteRequestService::request(const Request& request) { get(request, {}); }

// Makes a later failure silent: the count at its limit rules out a retry, and neither onFail nor
// the bus hears of it. It doesn't cancel the request, so a good reply still reaches onSuccess.
void RemoteRequestService::giveUp(RemoteRequest& request) const {
    request.attempts = MOST_RETRIES;
    request.onFail = nullptr;
    request.noFailDispatch = true;
}

void RemoteRequestService::send(const Request& request) {
    messages_->dispatchStart(request);
    // The iterator is used again when the reply comes, so loading_ must keep iterators valid while
    // other requests come and go.
    const auto getter = loading_.insert(loading_.end(), getters_->createGetter(*request));
    (*getter)->getData([this, getter, request](RemoteResponse response) {
        loading_.erase(getter);
        receive(request, std::move(response));
    });
}

void RemoteRequestService::receive(const Request& request, RemoteResponse response) {
    if (!pauseState_->haltAssetLoading()) return handle(request, response);
    // The reply is held until the pause ends. The callback has a bare `this`, hence the guard by
    // life_.
    pauseState_->unpauseCallback(life_.guard(
        [this, request, response = std::move(response)] { handle(request, response); }));
}

void RemoteRequestService::handle(const Request& request, const RemoteResponse& response) {
    if (response.failed()) return fail(request, response);
    // The request may be sent again by its own callback.
    const auto callback = request->onSuccess;
    if (callback) callback(response.data);
    // Comes after the callback, so listeners to the messages run when the caller has already had
    // its data.
    messages_->dispatch(response);
}

void RemoteRequestService::fail(const Request& request, const RemoteResponse& response) {
    // Refusals are neither retried here nor told to onFail; a request denied for want of a login
    // can come back through the backlog.
    const bool refused = response.errorCode == "access_denied" || response.errorCode == "desync";
    // Who comes in a crowd isn't let in within seconds.
    const bool isFinal = refused || response.errorCode == "crowded";
    if (!isFinal && request->attempts < MOST_RETRIES) {
        ++request->attempts;
        if (!response.isBusy) return send(request);
        // attempts is already raised, so a busy server is left alone for 2, 4 and then 8 seconds.
        // Other failures are sent again at once.
        const double pause = std::exp2(request->attempts);
        return tweener_->after(pause, life_, [this, request] { send(request); });
    }
    if (!refused && request->onFail) request->onFail();
    // Read after onFail, which may thus still set it. It holds back ACCESS_DENIED as well as FAIL,
    // so such a request doesn't get into the backlog either.
    if (!request->noFailDispatch) {
        messages_->dispatchError(request, response.error, response.errorCode);
    }
}

}  // namespace quill

/*
 * Collects requests refused with ACCESS_DENIED, in the order of their refusal, and hands them back
 * to RemoteRequestService when the user is ready. Other account events empty the list without
 * sending.
 */
#include "client/framework/http/AccessDeniedResendBacklog.h"

#include <algorithm>
#include <utility>

#include "client/framework/http/RemoteRequest.h"
#include "client/framework/http/RemoteRequestService.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/sockets/SocketEvent.h"

namespace quill {

INJECTABLE(AccessDeniedResendBacklog)

void AccessDeniedResendBacklog::postConstruct() {
    listen(HttpEvent::ACCESS_DENIED, &AccessDeniedResendBacklog::onDenied);
    listen(UserEvent::READY, &AccessDeniedResendBacklog::resend);
    listen(UserEvent::RESET_BACKLOG, &AccessDeniedResendBacklog::clear);
    // After a logout or a refused login the callers know of the failure: the next account must not
    // send their requests after all.
    listen(UserEvent::CLEAR, &AccessDeniedResendBacklog::clear);
    listen(SocketEvent::AUTH_FAIL, &AccessDeniedResendBacklog::clear);
}

void AccessDeniedResendBacklog::purge(std::string_view route) {
    std::erase_if(requests_, [route](const auto& request) { return request->url == route; });
}

void AccessDeniedResendBacklog::onDenied(const RequestFailure& failure) {
    // Compared by pointer: one request refused twice is kept once, while two requests of the same
    // route are both kept.
    if (!failure.request || std::ranges::count(requests_, failure.request)) return;
    requests_.push_back(failure.request);
}

void AccessDeniedResendBacklog::resend() {
    // Walks a list of its own, so a request that is refused again lands in the emptied member
    // without disturbing the loop.
    for (const auto& request : std::exchange(requests_, {})) {
        // get() overwrites onSuccess, so the request's own callback has to be passed in again.
        http_->get(request, request->onSuccess);
    }
}

}  // namespace quill

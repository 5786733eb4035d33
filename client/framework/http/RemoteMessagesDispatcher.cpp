/*
 * Turns the course of a request into bus events: START_LOAD when it is sent, ACCESS_DENIED or FAIL
 * when it ends badly. Messages that came with a reply go to HttpBus one by one, in the order of
 * the list.
 */
#include "client/framework/http/RemoteMessagesDispatcher.h"

#include "base/ServerLoaded.h"
#include "client/framework/http/HttpBus.h"
#include "client/framework/http/RemoteRequest.h"
#include "client/framework/http/RemoteResponse.h"
#include "platform/data/Json.h"

namespace quill {

INJECTABLE(RemoteMessagesDispatcher)

void RemoteMessagesDispatcher::dispatchStart(const RemoteRequestPtr& request) {
    fastBus_->send(HttpEvent::START_LOAD, {request});
}

void RemoteMessagesDispatcher::dispatch(const RemoteResponse& response) {
    // A reply without further messages has null here, which is no error.
    if (!response.messages.is_array()) return;
    for (const json::value& message : response.messages.get_array()) {
        const auto& data = platform::member(message, "data");
        httpBus_->dispatch(toPlainText(platform::member(message, "route")), data);
    }
}

void RemoteMessagesDispatcher::dispatchError(const RemoteRequestPtr& request,
                                             const std::string& error, const std::string& code) {
    // Just this code leads to the backlog; others, "desync" included, go out as FAIL.
    if (code == "access_denied") {
        fastBus_->send(HttpEvent::ACCESS_DENIED, {request, code, {}});
    } else {
        fastBus_->send(HttpEvent::FAIL, {request, code, error + " " + request->url});
    }
}

}  // namespace quill

/*
 * Forwards server messages as bus events named after their route, and traces routes nobody has
 * ever listened to.
 */
#include "client/framework/http/HttpBus.h"

#include "base/Debug.h"
#include "platform/data/Json.h"

namespace quill {

INJECTABLE(HttpBus)

Received RouteMessage::values() const {
    // Shares ownership of the whole value while pointing at the object inside it.
    return Received(std::shared_ptr<const json::object>(data, data->if_object()));
}

void HttpBus::dispatch(const std::string& route, const json::value& data) {
    if (!handled_.contains(route)) {
        debug_->trace("WARNING: Possibly unhandled server route: " + route);
    }
    fastBus_->send(Event<RouteMessage>(route), {route, std::make_shared<const json::value>(data)});
}

}  // namespace quill

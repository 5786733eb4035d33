#include "controller/bus/HttpBus.h"

#include "framework/debug/Debug.h"

namespace client {

INJECTABLE(HttpBus)

void HttpBus::dispatch(const std::string& route, platform::Message data) {
    if (!handled_.contains(route)) {
        debug_->trace("WARNING: Possibly unhandled server route: " + route);
    }
    fastBus_->send(Event<RouteMessage>(route), {route, std::move(data)});
}

}  // namespace client

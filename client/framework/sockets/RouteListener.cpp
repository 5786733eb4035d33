#include "client/framework/sockets/RouteListener.h"

#include <algorithm>

#include "platform/data/Json.h"
#include "platform/events/CallEach.h"

namespace quill {

void SocketRemoteListeners::add(std::string_view route, RouteListener listener) {
    auto& listeners = routes_[std::string(route)];
    std::erase_if(listeners, [](const auto& old) { return old.life.expired(); });
    const bool known =
        listener.callee && std::ranges::count(listeners, listener.callee, &RouteListener::callee);
    if (!known) listeners.push_back(std::move(listener));
}

void SocketRemoteListeners::remove(std::string_view route, const platform::Callee& callee) {
    const auto found = routes_.find(route);
    if (found == routes_.end()) return;
    std::erase_if(found->second, [&](const auto& old) { return old.callee == callee; });
    if (found->second.empty()) routes_.erase(found);
}

void SocketRemoteListeners::activate(std::string_view route,
                                     const platform::Message& message) const {
    const auto found = routes_.find(route);
    if (found == routes_.end()) return;
    // A copy: listeners come and go while they are called.
    platform::callEach(std::vector(found->second), [&](const RouteListener& listener) {
        if (!listener.life.expired()) listener.function(message);
    });
}

}  // namespace quill

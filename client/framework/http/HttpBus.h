#pragma once

#include <memory>
#include <set>
#include <string>
#include <string_view>

#include "base/FastEventBus.h"
#include "base/Inject.h"
#include "base/Received.h"
#include "platform/data/JsonFwd.h"

namespace quill {

class Debug;

/// A message that the server sent along with the reply to a request.
struct RouteMessage {
    std::string route;
    std::shared_ptr<const json::value> data;  // never null, of any kind

    /// Of data that are no object there are none.
    Received values() const;
};

/// Puts the server messages of HTTP replies on the bus, each under the name of its route.
class HttpBus {
public:
    /// Calls the method of `owner` for every message of the route.
    template <class Owner, class Class, class... Args>
    void listen(std::string_view route, const platform::Lifetime& life, Owner* owner,
                void (Class::*method)(Args...)) {
        handled_.emplace(route);
        fastBus_->listen(Event<RouteMessage>(route), life, owner, method);
    }
    template <class Owner, class Class, class... Args>
    void removeListener(std::string_view route, Owner* owner, void (Class::*method)(Args...)) {
        fastBus_->unlisten(Event<RouteMessage>(route), owner, method);
    }

    void dispatch(const std::string& route, const json::value& data);

private:
    Inject<FastEventBus> fastBus_;
    Inject<Debug> debug_;
    std::set<std::string, std::less<>> handled_;
};

}  // namespace quill

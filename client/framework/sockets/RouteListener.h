#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/TextMap.h"
#include "platform/data/JsonFwd.h"
#include "platform/events/Callee.h"

namespace quill {

/// A function that hears the messages of one route. It ends with its owner.
struct RouteListener {
    std::weak_ptr<const void> life;
    platform::Callee callee;
    std::function<void(const platform::Message&)> function;
};

/// Who hears which route, whichever server it comes from.
class SocketRemoteListeners {
public:
    /// Adding a method twice is adding it once.
    void add(std::string_view route, RouteListener listener);
    void remove(std::string_view route, const platform::Callee& callee);
    /// Calls those who listen now, in the order in which they came.
    void activate(std::string_view route, const platform::Message& message) const;

private:
    TextMap<std::vector<RouteListener>> routes_;
};

}  // namespace quill

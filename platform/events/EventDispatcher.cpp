/*
 * Keeps one list of listeners for each event name and calls them when an event is sent. A delivery
 * holds a share of the list it found, and whoever adds or removes meanwhile changes a copy. Copies
 * point to the same listeners, so the mark that one is removed reaches the running delivery too.
 */
#include "platform/events/EventDispatcher.h"

#include "platform/events/CallEach.h"

namespace platform {

struct EventDispatcher::Listener {
    const void* dataType;
    int priority;
    std::weak_ptr<const void> life;
    Callee callee;
    Function function;
    bool removed = false;

    bool gone() const { return removed || life.expired(); }
};

EventDispatcher::EventDispatcher() = default;

EventDispatcher::~EventDispatcher() {
    // A delivery may still be running over these lists: it finds nobody left to call.
    for (auto& [name, listeners] : events_) {
        for (auto& listener : *listeners) listener->removed = true;
    }
}

// A delivery that is running keeps the list that it began with; changes go to a copy.
EventDispatcher::Listeners& EventDispatcher::writable(std::shared_ptr<Listeners>& listeners) {
    // A count above one means that a delivery is going through this list; inserting or erasing
    // here would invalidate its iterators.
    if (listeners.use_count() > 1) listeners = std::make_shared<Listeners>(*listeners);
    std::erase_if(*listeners, [](const auto& listener) { return listener->gone(); });
    return *listeners;
}

void EventDispatcher::add(const Kind& event, int priority, std::weak_ptr<const void> life,
                          Callee callee, Function function) {
    auto found = events_.find(event.name);
    if (found == events_.end()) {
        found = events_.emplace(std::string(event.name), std::make_shared<Listeners>()).first;
    }
    // Whoever is gone leaves the list first, so a method whose earlier lifetime has ended can
    // subscribe anew.
    auto& list = writable(found->second);
    const auto isSame = [&](const auto& other) { return callee && other->callee == callee; };
    // The earlier subscription stays as it was, with its own priority and lifetime. Empty callees
    // never count as the same.
    if (std::any_of(list.begin(), list.end(), isSame)) return;
    // Finds the first listener of lower priority: in a list of 5, 0, 0 a new 3 goes before the
    // first 0, a new 0 to the end.
    const auto place =
        std::upper_bound(list.begin(), list.end(), priority,
                         [](int wanted, const auto& other) { return wanted > other->priority; });
    list.insert(place,
                std::make_shared<Listener>(Listener{event.dataType, priority, std::move(life),
                                                    callee, std::move(function)}));
}

void EventDispatcher::remove(std::string_view name, const Callee& callee) {
    const auto found = events_.find(name);
    if (found == events_.end()) return;
    for (auto& listener : *found->second) {
        // A running delivery may still go through the old list, where only this mark stops the
        // call.
        if (listener->callee == callee) listener->removed = true;
    }
    writable(found->second);
}

void EventDispatcher::removeAll(std::string_view name) {
    const auto found = events_.find(name);
    if (found == events_.end()) return;
    for (auto& listener : *found->second) listener->removed = true;
    writable(found->second);
}

bool EventDispatcher::has(std::string_view name) const {
    const auto found = events_.find(name);
    if (found == events_.end()) return false;
    return std::any_of(found->second->begin(), found->second->end(),
                       [](const auto& listener) { return !listener->gone(); });
}

void EventDispatcher::deliver(const Kind& event, void* data) {
    const auto found = events_.find(event.name);
    if (found == events_.end()) return;
    // This share keeps the list and its listeners alive even if one of them destroys the
    // dispatcher.
    const std::shared_ptr<Listeners> listeners = found->second;
    callEach(*listeners, [&](const auto& listener) {
        if (listener->dataType == event.dataType && !listener->gone()) listener->function(data);
    });
}

}  // namespace platform

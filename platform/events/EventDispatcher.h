#pragma once

#include <algorithm>
#include <cstdint>
#include <cstring>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "platform/events/Callee.h"
#include "platform/events/Event.h"
#include "platform/events/Lifetime.h"

namespace platform {

/// Delivers named events to the functions that listen for them: at once, by priority, then in the
/// order of subscription. Listeners may come, go and die during a delivery, and so may the
/// dispatcher: who leaves hears nothing more, who comes hears the next event. Some names come from
/// outside, so an event reaches only those who expect its type of data. What a listener throws
/// reaches the sender after all others have heard the event.
class EventDispatcher {
public:
    EventDispatcher();
    ~EventDispatcher();
    EventDispatcher(const EventDispatcher&) = delete;
    EventDispatcher& operator=(const EventDispatcher&) = delete;

    /// Calls a method of `owner` for every event until the owner's lifetime ends. The method takes
    /// the data or nothing. Listening twice with one method is listening once.
    template <class Data, class Owner, class Result, class Class, class... Args>
    void listen(const Event<Data>& event, const Lifetime& life, Owner* owner,
                Result (Class::*method)(Args...), int priority = 0) {
        add({event.name, &dataType<Data>}, priority, life.watch(),
            Callee(static_cast<const Class*>(owner), method), [owner, method](void* data) {
                if constexpr (sizeof...(Args) == 0) {
                    (owner->*method)();
                } else {
                    (owner->*method)(*static_cast<Data*>(data));
                }
            });
    }

    /// As above for a function object; it can't be named again, so it ends with `life` alone.
    template <class Data, class Function>
    void listen(const Event<Data>& event, const Lifetime& life, Function function,
                int priority = 0) {
        add({event.name, &dataType<Data>}, priority, life.watch(), Callee(),
            [function = std::move(function)](void* data) mutable {
                if constexpr (std::is_invocable_v<Function&, Data&>) {
                    function(*static_cast<Data*>(data));
                } else {
                    function();
                }
            });
    }

    template <class Data, class Owner, class Result, class Class, class... Args>
    void unlisten(const Event<Data>& event, Owner* owner, Result (Class::*method)(Args...)) {
        remove(event.name, Callee(static_cast<const Class*>(owner), method));
    }

    /// Removes every listener of the event.
    template <class Data>
    void unlistenAll(const Event<Data>& event) {
        removeAll(event.name);
    }

    template <class Data>
    bool hasListener(const Event<Data>& event) const {
        return has(event.name);
    }

    /// Listeners get the very object that is passed, so the sender sees what they change.
    template <class Data>
    void send(const Event<Data>& event, std::type_identity_t<Data>& data) {
        deliver({event.name, &dataType<Data>}, &data);
    }
    template <class Data>
    void send(const Event<Data>& event, std::type_identity_t<Data>&& data = Data{}) {
        deliver({event.name, &dataType<Data>}, &data);
    }
    /// What the sender may not change is copied for the listeners.
    template <class Data>
    void send(const Event<Data>& event, const std::type_identity_t<Data>& data) {
        send(event, Data(data));
    }

private:
    using Function = std::function<void(void*)>;
    struct Kind {
        std::string_view name;
        const void* dataType;
    };
    struct Listener;
    using Listeners = std::vector<std::shared_ptr<Listener>>;

    void add(const Kind& event, int priority, std::weak_ptr<const void> life, Callee callee,
             Function function);
    void remove(std::string_view name, const Callee& callee);
    void removeAll(std::string_view name);
    bool has(std::string_view name) const;
    void deliver(const Kind& event, void* data);
    static Listeners& writable(std::shared_ptr<Listeners>& listeners);

    struct Hash {
        using is_transparent = void;
        // Events are sent much more often than others listen. Their names differ at the end.
        std::size_t operator()(std::string_view name) const {
            std::uint64_t end = 0;
            const std::size_t length = std::min(name.size(), sizeof end);
            std::memcpy(&end, name.data() + name.size() - length, length);
            return end * 0x9E3779B97F4A7C15u ^ name.size();
        }
    };
    std::unordered_map<std::string, std::shared_ptr<Listeners>, Hash, std::equal_to<>> events_;
};

}  // namespace platform

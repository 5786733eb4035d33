#pragma once

#include <functional>
#include <type_traits>
#include <utility>

#include "base/FastEventBus.h"
#include "base/Inject.h"
#include "platform/tween/Tweener.h"

namespace quill {

using platform::Tweener;

/// The base of most controllers and models: the bus and delayed calls. What an object subscribed to
/// or scheduled here ends with it.
class BusListener {
public:
    BusListener() = default;
    virtual ~BusListener() = default;
    BusListener(const BusListener&) = delete;
    BusListener& operator=(const BusListener&) = delete;

protected:
    /// Calls the method for every later event of the name; it takes the event's data or nothing.
    template <class Data, class Class, class Result, class... Args>
    void listen(const Event<Data>& event, Result (Class::*method)(Args...)) {
        fastBus_->listen(event, life_, static_cast<Class*>(this), method);
    }
    template <class Data, class Class, class Result, class... Args>
    void unlisten(const Event<Data>& event, Result (Class::*method)(Args...)) {
        fastBus_->unlisten(event, static_cast<Class*>(this), method);
    }

    /// Every listener gets the same object, and the sender sees what they change in it.
    template <class Data>
    void send(const Event<Data>& event, std::type_identity_t<Data>& data) {
        fastBus_->send(event, data);
    }
    template <class Data>
    void send(const Event<Data>& event, std::type_identity_t<Data>&& data = Data{}) {
        fastBus_->send(event, data);
    }
    template <class Data>
    void send(const Event<Data>& event, const std::type_identity_t<Data>& data) {
        fastBus_->send(event, data);
    }

    /// Calls the method once, so many seconds from now, with the values given here.
    template <class Class, class Result, class... Args, class... Values>
    void after(double seconds, Result (Class::*method)(Args...), Values&&... values) {
        tweener_->after(seconds, life_, static_cast<Class*>(this), method,
                        std::forward<Values>(values)...);
    }
    void after(double seconds, std::function<void()> function) {
        tweener_->after(seconds, life_, std::move(function));
    }
    /// Cancels every pending call of the method.
    template <class Class, class Result, class... Args>
    void cancel(Result (Class::*method)(Args...)) {
        tweener_->cancel(static_cast<Class*>(this), method);
    }
    /// Cancels the pending calls of the method and schedules a new one.
    template <class Class, class Result, class... Args, class... Values>
    void restart(double seconds, Result (Class::*method)(Args...), Values&&... values) {
        cancel(method);
        after(seconds, method, std::forward<Values>(values)...);
    }

    Inject<FastEventBus> fastBus_;
    Inject<Tweener> tweener_;
    platform::Lifetime life_;
};

}  // namespace quill

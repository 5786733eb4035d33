#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "controller/bus/FastEventBus.h"
#include "framework/injector/Inject.h"
#include "platform/tween/Tweener.h"

namespace client {

using platform::Tweener;

class LocalizationRepository;
class ScreenLockTracker;
class ViewController;

/// The base of most controllers and models: the bus, delayed calls, localised texts, and at most
/// one hold on the shared screen lock. What an object subscribed to or scheduled here ends with it.
class BusDispatcher {
public:
    BusDispatcher();
    virtual ~BusDispatcher();
    BusDispatcher(const BusDispatcher&) = delete;
    BusDispatcher& operator=(const BusDispatcher&) = delete;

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
    void after(double seconds, std::function<void()> function);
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

    /// The text of the key, its "#*" placeholders filled in order.
    std::string localeText(std::string_view key, const std::vector<std::string>& values = {}) const;

    /// Takes one count of the shared screen lock, unless this object holds one; true when it took
    /// one.
    bool beginLoadingForThis();
    /// Gives the count back, if any; true when it gave one back.
    bool endLoadingForThis();

    Inject<FastEventBus> fastBus_;
    Inject<Tweener> tweener_;
    Inject<LocalizationRepository> localization_;
    Inject<ViewController> viewControl_;
    platform::Lifetime life_;

private:
    void forgetStaleLock();

    std::shared_ptr<ScreenLockTracker> lock_;
};

}  // namespace client

#pragma once

#include <cstdint>
#include <functional>
#include <limits>
#include <map>
#include <memory>
#include <optional>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "platform/events/Callee.h"
#include "platform/events/Lifetime.h"
#include "platform/tween/Ease.h"
#include "platform/tween/Property.h"

namespace platform {

class Clock;

struct TweenOptions {
    Ease ease = Ease::QUAD_OUT;
    /// Seconds before the tween starts; the start values are read then.
    double delay = 0;
    /// How often the way is gone: 2 is there and back, and so on; ENDLESS never stops.
    int legs = 1;
    /// Called after each change of the values.
    std::function<void()> onUpdate;
    /// Called once at the end, never for a tween that was stopped.
    std::function<void()> onComplete;

    static constexpr int ENDLESS = std::numeric_limits<int>::max();
};

/// Everything of a client that happens later: delayed calls, plain timers and tweens. All of it
/// runs inside advance(), in the order of time, and what is due at one moment in the order in which
/// it was asked for.
class Tweener {
public:
    explicit Tweener(Clock& clock);
    ~Tweener();
    Tweener(const Tweener&) = delete;
    Tweener& operator=(const Tweener&) = delete;

    /// Calls the function once, `seconds` from now but never at once, unless `life` ends before.
    void after(double seconds, const Lifetime& life, std::function<void()> function);

    /// The same for a method of the owner, which cancel() finds again.
    template <class Owner, class Class, class Result, class... Args, class... Values>
    void after(double seconds, const Lifetime& life, Owner* owner, Result (Class::*method)(Args...),
               Values&&... values) {
        add(seconds, true, life, Callee(static_cast<const Class*>(owner), method),
            [owner, method, ... values = std::forward<Values>(values)] {
                (owner->*method)(values...);
            });
    }

    /// Cancels every pending call of the method.
    template <class Owner, class Class, class Result, class... Args>
    void cancel(Owner* owner, Result (Class::*method)(Args...)) {
        cancel(Callee(static_cast<const Class*>(owner), method));
    }
    void cancel(const Callee& callee);

    /// A delayed call that no pause holds up.
    void timer(double seconds, const Lifetime& life, std::function<void()> function);

    /// Moves the values of the target to those given. The target lives on until the tween ends.
    template <class Target>
    void to(const std::shared_ptr<Target>& target, double seconds,
            std::type_identity_t<TweenValues<Target>> values, TweenOptions options = {}) {
        start(*target, {target, target}, seconds, std::move(values), std::move(options), false);
    }
    /// Sets the values to those given at once and moves them back to what they were.
    template <class Target>
    void from(const std::shared_ptr<Target>& target, double seconds,
              std::type_identity_t<TweenValues<Target>> values, TweenOptions options = {}) {
        start(*target, {target, target}, seconds, std::move(values), std::move(options), true);
    }
    /// For a target that something else owns: the tween ends with `life`, without a callback.
    template <class Target>
    void to(Target& target, const Lifetime& life, double seconds,
            std::type_identity_t<TweenValues<Target>> values, TweenOptions options = {}) {
        start(target, {nullptr, life.watch()}, seconds, std::move(values), std::move(options),
              false);
    }

    /// Stops all tweens of the target where they are; their callbacks never come.
    template <class Target>
    void stop(const Target& target) {
        stopTweens(identity(target), {});
    }
    /// Stops only the tweens that change the property.
    template <class Target, class Base>
    void stop(const Target& target, const Property<Base>& property) {
        stopTweens(identity(target), property.name);
    }
    template <class Target>
    bool isTweening(const Target& target) const {
        return hasTweens(identity(target));
    }

    /// Freezes all tweens and delayed calls that exist now. Later ones run, and so do timers.
    void pauseAll();
    void resumeAll();

    /// Moves the clock on and runs what becomes due on the way.
    void advance(double seconds);
    /// Seconds until the next call, timer, or start or end of a tween; none when nothing waits.
    std::optional<double> next() const;

private:
    struct Track {
        std::string_view name;
        std::function<double()> get;
        std::function<void(double)> set;
        double goal;
        std::optional<double> bend;
        double start = 0;
        double end = 0;
        bool taken = false;  // by a later tween
    };
    // What keeps the target alive, if anything, and what tells whether it still lives.
    struct Hold {
        std::shared_ptr<void> target;
        std::weak_ptr<const void> life;
    };
    struct Tween;
    struct Job;
    // Ordered by time, then by the order of asking.
    using Moment = std::pair<std::int64_t, std::uint64_t>;

    template <class Target>
    static const void* identity(const Target& target) {
        if constexpr (std::is_polymorphic_v<Target>) {
            return dynamic_cast<const void*>(&target);
        } else {
            return &target;
        }
    }

    template <class Target>
    void start(Target& target, Hold hold, double seconds, TweenValues<Target> values,
               TweenOptions options, bool from) {
        std::vector<Track> tracks;
        for (auto& value : values) {
            tracks.push_back({value.name,
                              [&target, get = std::move(value.get)] { return get(target); },
                              [&target, set = std::move(value.set)](double x) { set(target, x); },
                              value.end, value.bend});
        }
        addTween(identity(target), std::move(hold), seconds, std::move(tracks), std::move(options),
                 from);
    }

    void add(double seconds, bool pausable, const Lifetime& life, Callee callee,
             std::function<void()> function);
    void addTween(const void* target, Hold hold, double seconds, std::vector<Track> tracks,
                  TweenOptions options, bool from);
    void enqueue(std::int64_t microseconds, Job job);
    void moveClock(std::int64_t microseconds);
    void begin(const std::shared_ptr<Tween>& tween);
    void finish(const std::shared_ptr<Tween>& tween);
    void takeProperties(const Tween& newer);
    void stopTweens(const void* target, std::string_view property);
    bool hasTweens(const void* target) const;

    Clock& clock_;
    std::map<Moment, Job> jobs_;
    // What is frozen keeps the time that it still had to wait.
    std::vector<std::pair<Moment, Job>> frozen_;
    std::vector<std::shared_ptr<Tween>> tweens_;
    std::uint64_t asked_ = 0;
};

}  // namespace platform

#pragma once

#include <memory>
#include <utility>

namespace platform {

/// A member of every object that can be called back later. What was started in its name (a
/// subscription, a delayed call, a request) ends when it does.
class Lifetime {
public:
    Lifetime() = default;
    // A copy of an object is another object, with a life of its own.
    Lifetime(const Lifetime&) {}
    Lifetime& operator=(const Lifetime&) { return *this; }

    std::weak_ptr<const void> watch() const { return alive_; }

    /// Wraps a callback so that it does nothing once this life has ended.
    template <class Function>
    auto guard(Function function) const {
        return [life = watch(), function = std::move(function)](auto&&... args) mutable {
            if (!life.expired()) function(std::forward<decltype(args)>(args)...);
        };
    }

    /// Ends all that was started so far, as if the object had died; it may start anew afterwards.
    void renew() { alive_ = std::make_shared<char>(); }

private:
    std::shared_ptr<char> alive_ = std::make_shared<char>();
};

}  // namespace platform

#pragma once

#include <concepts>
#include <functional>
#include <optional>
#include <string_view>
#include <vector>

namespace platform {

/// A number of an object that can be tweened, read and written through the object's own functions:
///     inline constexpr Property<DisplayObject> ALPHA{
///         "alpha", [](const DisplayObject& o) { return o.alpha(); },
///         [](DisplayObject& o, double value) { o.setAlpha(value); }};
template <class Target>
struct Property {
    std::string_view name;
    double (*get)(const Target&);
    void (*set)(Target&, double);
};

/// One property of a tween and the value to which it goes (or, in a "from" tween, comes from).
template <class Target>
struct TweenValue {
    template <class Base>
    requires std::derived_from<Target, Base> TweenValue(const Property<Base>& property, double goal,
                                                        std::optional<double> by = {})
        : name(property.name), end(goal), bend(by), get(property.get), set(property.set) {}

    std::string_view name;
    double end;
    /// A middle value that bends the way: two properties with one each draw a curved path.
    std::optional<double> bend;
    std::function<double(const Target&)> get;
    std::function<void(Target&, double)> set;
};

template <class Target>
using TweenValues = std::vector<TweenValue<Target>>;

}  // namespace platform

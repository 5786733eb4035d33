#pragma once

#include <memory>
#include <string_view>
#include <type_traits>

namespace quill {

class Injector;

/// What the injector knows of a class. Its address stands for the class.
struct ClassInfo {
    std::string_view name;
    /// None for an interface, which can't be built.
    std::shared_ptr<void> (*make)(Injector&) = nullptr;
    void (*postConstruct)(void*) = nullptr;
    /// The object as its `Root`, where the class or a base of it names one.
    void* (*root)(void*) = nullptr;
};

/// Defined for each class by one of the lines below, which stands in the class's own source file.
template <class Class>
const ClassInfo& classInfo();

template <class Class>
constexpr ClassInfo describeClass(std::string_view name) {
    ClassInfo info{name};
    if constexpr (std::is_constructible_v<Class, Injector&>) {
        info.make = [](Injector& injector) -> std::shared_ptr<void> {
            return std::make_shared<Class>(injector);
        };
    } else if constexpr (std::is_default_constructible_v<Class>) {
        info.make = [](Injector&) -> std::shared_ptr<void> { return std::make_shared<Class>(); };
    }
    if constexpr (requires(Class & object) { object.postConstruct(); }) {
        info.postConstruct = [](void* object) { static_cast<Class*>(object)->postConstruct(); };
    }
    if constexpr (requires { typename Class::Root; }) {
        info.root = [](void* object) -> void* {
            return static_cast<typename Class::Root*>(static_cast<Class*>(object));
        };
    }
    return info;
}

}  // namespace quill

/// Lets the injector know the class. A class that can be made without arguments, or from the
/// injector alone, is built on demand; any other, and every interface, has to be mapped.
#define INJECTABLE(Class)                                               \
    template <>                                                         \
    const ClassInfo& classInfo<Class>() {                               \
        static constexpr ClassInfo info = describeClass<Class>(#Class); \
        return info;                                                    \
    }

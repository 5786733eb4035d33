#pragma once

#include <array>
#include <compare>
#include <cstddef>
#include <cstring>

namespace platform {

/// Names one function of one object, so that a subscription or a delayed call can be found again
/// and cancelled by naming the function. A lambda has no such name: its callee is empty.
struct Callee {
    const void* object = nullptr;
    std::array<std::byte, 16> method{};

    Callee() = default;
    template <class Class, class Method>
    Callee(const Class* owner, Method Class::*pointer) : object(owner) {
        static_assert(sizeof(pointer) <= sizeof(method));
        std::memcpy(method.data(), &pointer, sizeof(pointer));
    }

    explicit operator bool() const { return object != nullptr; }
    bool operator==(const Callee&) const = default;
};

}  // namespace platform

#pragma once

#include <utility>

namespace quill {

/// A member that belongs to one object alone: a copy of the object begins without it.
template <class Value>
class OfOne : public Value {
public:
    OfOne() = default;
    OfOne(const OfOne&) : Value() {}
    OfOne& operator=(const OfOne&) = delete;
    OfOne& operator=(Value value) {
        Value::operator=(std::move(value));
        return *this;
    }
};

}  // namespace quill

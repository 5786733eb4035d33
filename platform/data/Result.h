#pragma once

#include <cassert>
#include <string>
#include <utility>
#include <variant>

namespace platform {

/// Why something could not be done: a text for the log, and a number where the system gave one.
struct Error {
    std::string text;
    int code = 0;
};

/// A value, or the error that came in its place.
template <class Value>
class [[nodiscard]] Result {
public:
    Result(Value value) : content_(std::move(value)) {}
    Result(Error error) : content_(std::move(error)) {}

    explicit operator bool() const { return content_.index() == 0; }
    Value& operator*() { return valueOf(*this); }
    const Value& operator*() const { return valueOf(*this); }
    Value* operator->() { return &valueOf(*this); }
    const Value* operator->() const { return &valueOf(*this); }
    const Error& error() const { return std::get<1>(content_); }

    Value valueOr(Value other) const { return *this ? **this : std::move(other); }

private:
    template <class Self>
    static auto& valueOf(Self& self) {
        assert(self);
        return *std::get_if<0>(&self.content_);
    }

    std::variant<Value, Error> content_;
};

/// For what succeeds without a value.
using Done = Result<std::monostate>;
inline Done done() { return Done(std::monostate{}); }

}  // namespace platform

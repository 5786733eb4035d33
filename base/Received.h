#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/data/JsonFwd.h"

namespace quill {

/// What the other side has sent, whatever that may be: each reader gives a value of its own kind,
/// and an empty one when there is none.
class Received {
public:
    Received();
    explicit Received(json::object values);
    explicit Received(std::shared_ptr<const json::object> values);

    /// Numbers give their decimal text.
    std::string text(std::string_view name) const;
    double number(std::string_view name) const;
    std::int32_t whole(std::string_view name) const;
    bool flag(std::string_view name) const;
    /// Whether there is anything but null.
    bool has(std::string_view name) const;

    std::vector<std::string> texts(std::string_view name) const;
    /// An object inside of this one.
    Received record(std::string_view name) const;
    /// A list of objects; what is none is left out.
    std::vector<Received> records(std::string_view name) const;

    /// For what has no such form.
    const json::value& at(std::string_view name) const;
    const json::object& values() const { return *values_; }

private:
    std::shared_ptr<const json::object> values_;
};

}  // namespace quill

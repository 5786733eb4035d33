#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "platform/data/JsonFwd.h"

namespace server {

/// What a client has sent, whatever that may be: each reader gives a value of its own kind, and an
/// empty one when there is none.
class Fields {
public:
    Fields();
    explicit Fields(json::object values);

    /// Numbers give their decimal text.
    std::string text(std::string_view name) const;
    double number(std::string_view name) const;
    bool flag(std::string_view name) const;
    /// All of it, for lists and what else has no such form.
    const json::object& values() const { return *values_; }

private:
    std::shared_ptr<const json::object> values_;
};

}  // namespace server
